import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { isTooLong } from './isTooLong.ts';

interface LimitedTextProps {
  label: string;
  limit: number;
  rows: number;
  required?: boolean;
  value: string;
  onChange: (text: string) => void;
}

/** A text that says when it has become too long, in place of swallowing what is typed or pasted. */
export function LimitedText({ label, limit, rows, required, value, onChange }: LimitedTextProps) {
  const { t, locale } = useTranslation('programs');
  const error = isTooLong(value, limit) && t('tooLong', { limit: writeNumber(limit, locale) });
  return (
    <Field label={label} error={error} required={required}>
      <TextArea rows={rows} value={value} onChange={onChange} />
    </Field>
  );
}
