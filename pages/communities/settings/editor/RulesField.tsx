import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';

interface RulesFieldProps {
  label: string;
  value: string;
  /** What every community begins with, and the same in the reader's language. */
  first: string;
  firstWords: string;
  disabled: boolean;
  onChange(rules: string): void;
}

/** What is asked of those who write there. Nobody has to read the first rules in English, which is how they are stored. */
export const RulesField = ({ label, value, first, firstWords, disabled, onChange }: RulesFieldProps) => (
  <Field label={label} disabled={disabled}>
    <TextArea
      maxLength={500}
      value={value === first ? firstWords : value}
      onChange={rules => onChange(rules === firstWords ? first : rules)}
    />
  </Field>
);
