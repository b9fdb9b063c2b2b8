import type { ReactNode } from 'react';
import { Field } from '#ui/fields/Field.tsx';
import { PasswordInput } from '#ui/fields/PasswordInput.tsx';

interface PasswordFieldProps {
  label: string;
  value: string;
  onChange: (value: string) => void;
  autoComplete: 'current-password' | 'new-password';
  placeholder?: string;
  hint?: ReactNode;
  disabled?: boolean;
  invalid?: boolean;
  /** What says why it is invalid. */
  errorId?: string | undefined;
  isFirst?: boolean;
}

export const PasswordField = ({ label, hint, disabled, invalid, errorId, isFirst, ...input }: PasswordFieldProps) => (
  <Field label={label} hint={hint} disabled={disabled} invalid={invalid}>
    <PasswordInput
      {...input}
      {...(errorId && { 'aria-describedby': errorId })}
      size="l"
      required
      disabled={disabled}
      data-first-focus={isFirst || undefined}
    />
  </Field>
);
