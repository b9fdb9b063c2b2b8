import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { type EventRepeat, readRepeat, repeatRules } from '../../events/eventRepeat.ts';

interface RepeatFieldProps {
  rule: string | null;
  onChange(rule: string | null): void;
}

const choices = ['none', ...(Object.keys(repeatRules) as EventRepeat[])] as const;

/** Stands last, as all that is above comes again. */
export function RepeatField({ rule, onChange }: RepeatFieldProps) {
  const { t } = useTranslation('events');
  const chosen = readRepeat(rule) ?? 'none';
  function choose(next: (typeof choices)[number]) {
    // A rule from elsewhere, which looks like none, stays until somebody wants another.
    if (next !== chosen) onChange(next === 'none' ? null : repeatRules[next]);
  }
  // Its room is there from the start: the buttons below stay under the pointer.
  const hint = <span style={{ visibility: chosen === 'none' ? 'hidden' : 'visible' }}>{t('field.repeatsHint')}</span>;
  return (
    <Field label={t('field.repeats')} hint={hint}>
      <Select
        value={chosen}
        onChange={choose}
        options={choices.map(value => ({ value, label: t(`repeat.${value}`) }))}
      />
    </Field>
  );
}
