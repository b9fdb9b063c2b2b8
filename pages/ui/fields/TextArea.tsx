import { Field as Base } from '@base-ui/react/field';
import type { ComponentProps, ReactNode } from 'react';
import { useRequired } from './Field.tsx';
import { WrittenText } from './WrittenText.tsx';
import './TextInput.css';
import './TextArea.css';

interface TextAreaProps extends Omit<ComponentProps<'textarea'>, 'value' | 'defaultValue' | 'onChange'> {
  value: string;
  onChange: (value: string) => void;
  /** Stands after the text: a small button. */
  end?: ReactNode;
}

/** Grows with its text, up to twelve lines. */
export function TextArea({ value, onChange, end, className = '', ...rest }: TextAreaProps) {
  return (
    <span className={`ui-input ui-text-area ${className}`}>
      <Base.Control
        disabled={rest.disabled}
        value={value}
        onValueChange={onChange}
        render={<WrittenText aria-required={useRequired()} {...rest} />}
      />
      {end}
    </span>
  );
}
