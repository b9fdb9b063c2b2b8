import { useState } from 'react';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { productText } from '../productText.ts';

interface NumberFieldProps {
  label: string;
  /** Not a number while something is typed that is none. */
  value: number | null;
  onChange(value: number | null): void;
  read(text: string): number | null;
  write(value: number): string;
  required?: boolean;
}

/** Leaves what somebody types as it is, also when it isn't a number yet. */
export function NumberField({ label, value, onChange, read, write, required }: NumberFieldProps) {
  const { t } = productText.useTexts();
  const [typed, setTyped] = useState('');
  const text = Object.is(read(typed), value) ? typed : value === null || Number.isNaN(value) ? '' : write(value);
  function change(next: string) {
    setTyped(next);
    onChange(read(next));
  }
  return (
    <Field label={label} required={required} error={Number.isNaN(value) && typed ? t('fault.number') : undefined}>
      <TextInput inputMode="decimal" autoComplete="off" value={text} onChange={change} />
    </Field>
  );
}
