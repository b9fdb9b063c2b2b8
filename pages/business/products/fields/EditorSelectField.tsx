import type { Option } from '#ui/choices/option.ts';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';

interface ChoiceFieldProps<Value extends string> {
  label: string;
  options: readonly Option<Value>[];
  value: Value;
  onChange(value: Value): void;
}

export const EditorSelectField = <Value extends string>({ label, ...select }: ChoiceFieldProps<Value>) => (
  <Field label={label}>
    <Select {...select} />
  </Field>
);

interface NamedFieldProps {
  label: string;
  options: readonly Option[];
  /** What it is called when nothing is chosen. */
  none: string;
  value: string | null;
  onChange(value: string | null): void;
}

/** One of several things, or none of them. */
export const NamedField = ({ none, options, value, onChange, ...rest }: NamedFieldProps) => (
  <EditorSelectField
    {...rest}
    options={[{ value: 'none', label: none }, ...options]}
    value={value ?? 'none'}
    onChange={next => onChange(next === 'none' ? null : next)}
  />
);
