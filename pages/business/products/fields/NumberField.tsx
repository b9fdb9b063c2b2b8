import { type ReactNode, useState } from 'react';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { productText } from '../productText.ts';

/** How a number is written, and read again. Not a number stands for something typed that is none. */
export interface NumberForm {
  read(text: string): number | null;
  write(value: number): string;
}

/** What somebody has typed stays as it is for as long as it means the value. */
export function showNumber(typed: string, value: number | null, { read, write }: NumberForm): string {
  if (Object.is(read(typed), value)) return typed;
  return value === null || Number.isNaN(value) ? '' : write(value);
}

interface TypedNumberFieldProps extends NumberForm {
  label: string;
  value: number | null;
  typed: string;
  onType(text: string): void;
  required?: boolean | undefined;
  placeholder?: string | undefined;
  /** What to say of something typed that is none. */
  fault?: string;
  /** Stands after the number: its unit. */
  end?: ReactNode;
}

/** A number whose text somebody else keeps, as it may have to be read in another way. */
export function TypedNumberField({
  label,
  value,
  typed,
  onType,
  required,
  read,
  write,
  fault,
  ...input
}: TypedNumberFieldProps) {
  const { t } = productText.useTexts();
  return (
    <Field
      label={label}
      required={required}
      error={Number.isNaN(value) && typed ? (fault ?? t('fault.number')) : undefined}
    >
      <TextInput
        {...input}
        inputMode="decimal"
        autoComplete="off"
        value={showNumber(typed, value, { read, write })}
        onChange={onType}
      />
    </Field>
  );
}

interface NumberFieldProps extends Omit<TypedNumberFieldProps, 'typed' | 'onType'> {
  onChange(value: number | null): void;
}

export function NumberField({ onChange, ...rest }: NumberFieldProps) {
  const [typed, setTyped] = useState('');
  function type(next: string) {
    setTyped(next);
    onChange(rest.read(next));
  }
  return <TypedNumberField {...rest} typed={typed} onType={type} />;
}
