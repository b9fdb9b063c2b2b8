import { Field as Base } from '@base-ui/react/field';
import type { ComponentProps } from 'react';
import { useRequired } from './Field.tsx';
import { WrittenText } from './WrittenText.tsx';
import './TextInput.css';
import './TextArea.css';

interface TextAreaProps extends Omit<ComponentProps<'textarea'>, 'value' | 'defaultValue' | 'onChange'> {
  value: string;
  onChange: (value: string) => void;
}

/** Grows with its text, up to twelve lines. */
export function TextArea({ value, onChange, className = '', ...rest }: TextAreaProps) {
  return (
    <span className={`ui-input ui-text-area ${className}`}>
      <Base.Control
        value={value}
        onValueChange={onChange}
        render={<WrittenText aria-required={useRequired()} {...rest} />}
      />
    </span>
  );
}
