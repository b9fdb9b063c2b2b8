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
}

export function TextInput({ onChange, size = 'm', start, end, className = '', ...rest }: TextInputProps) {
  return (
    <span className={`ui-input ${className}`} data-size={size}>
      {start}
      <Input aria-required={useRequired()} {...rest} onValueChange={onChange} />
      {end}
    </span>
  );
}
