import { keysOf } from '#core/values/keysOf.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { readRepeat, repeatRules } from '../../events/eventRepeat.ts';
import { useAreRepeatsOffered } from './useAreRepeatsOffered.ts';

interface RepeatFieldProps {
  rule: string | null;
  onChange(rule: string | null): void;
}

const choices = ['none', ...keysOf(repeatRules)] as const;

/**
 * Stands last, as all that is above comes again. It is missing where the backend plans no further dates; what repeats
 * already can be ended there.
 */
export function RepeatField({ rule, onChange }: RepeatFieldProps) {
  const { t } = useTranslation('events');
  const isOffered = useAreRepeatsOffered();
  const chosen = readRepeat(rule) ?? 'none';
  function choose(next: (typeof choices)[number]) {
    // A rule from elsewhere, which looks like none, stays until somebody wants another.
    if (next !== chosen) onChange(next === 'none' ? null : repeatRules[next]);
  }
  const offered = choices.filter(value => isOffered || value === 'none' || value === chosen);
  if (offered.length === 1) return null;
  // Its room is there from the start: the buttons below stay under the pointer.
  const hint = <span style={{ visibility: chosen === 'none' ? 'hidden' : 'visible' }}>{t('field.repeatsHint')}</span>;
  return (
    <Field label={t('field.repeats')} hint={hint}>
      <Select
        value={chosen}
        onChange={choose}
        options={offered.map(value => ({ value, label: t(`repeat.${value}`) }))}
      />
    </Field>
  );
}
