import { Input } from '@base-ui/react/input';
import type { ComponentProps, ReactNode } from 'react';
import { useRequired } from './Field.tsx';
import './TextInput.css';

export interface TextInputProps extends Omit<ComponentProps<'input'>, 'size' | 'value' | 'defaultValue' | 'onChange'> {
  value: string;
  onChange: (value: string) => void;
  size?: 'm' | 'l' | undefined;
  /** Stands before the text: an icon, a fixed prefix. */
  start?: ReactNode;
  /** Stands after the text: a unit, a small button. */
  end?: ReactNode;
  /** Each character counts, as in a password. Elsewhere a tab that was pasted becomes the space that it looks like. */
  isExact?: boolean;
}

export function TextInput({ onChange, size = 'm', start, end, isExact, className = '', ...rest }: TextInputProps) {
  return (
    <span className={`ui-input ${className}`} data-size={size}>
      {start}
      <Input
        aria-required={useRequired()}
        {...rest}
        onValueChange={typed => onChange(isExact ? typed : typed.replaceAll(/\p{Cc}/gu, ' '))}
      />
      {end}
    </span>
  );
}
