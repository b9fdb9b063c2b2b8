import { browserTimeZone } from '#core/values/zonedTime.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
import { Field } from '#ui/fields/Field.tsx';

interface ProgramDateTimeFieldProps {
  label: string;
  /** A moment as the backend writes it, or an empty text. */
  value: string;
  onChange: (value: string) => void;
  error: string | false;
}

/** Names the time zone, since the applicant may live by another clock. */
export function ProgramDateTimeField({ label, value, onChange, error }: ProgramDateTimeFieldProps) {
  const { t, locale } = useTranslation('programs');
  const timeZone = browserTimeZone();
  return (
    <Field label={label} hint={joinLabel(t('terms.zone'), timeZone, locale)} error={error} required>
      <DateTimeField
        value={value ? new Date(value) : null}
        timeZone={timeZone}
        onChange={next => onChange(next.toISOString())}
      />
    </Field>
  );
}
