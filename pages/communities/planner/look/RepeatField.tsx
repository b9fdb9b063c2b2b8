import { keysOf } from '#core/values/keysOf.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { listLaterDates, readRepeat, repeatRules } from '../../events/eventRepeat.ts';
import { useAreRepeatsOffered } from './useAreRepeatsOffered.ts';

interface RepeatFieldProps {
  rule: string | null;
  /** Of the first date. Null where that isn't known, or the event repeats already. */
  start: Date | null;
  timeZone: string;
  onChange(rule: string | null): void;
}

const choices = ['none', ...keysOf(repeatRules)] as const;
const dayFields = { weekday: 'short', day: 'numeric', month: 'short' } as const;

/** As many as show that an event that comes each month falls on other days of the week. */
function listNext(start: Date | null, scheduleTimezone: string, rule: string | null): readonly Date[] {
  if (!start || !rule) return [];
  const first = { startsAt: start.toISOString(), scheduleTimezone, recurrenceRule: rule, metadata: {} };
  return listLaterDates(first).slice(0, 3);
}

/**
 * Stands last, as all that is above comes again. It is missing where the backend plans no further dates; what repeats
 * already can be ended there.
 */
export function RepeatField({ rule, start, timeZone, onChange }: RepeatFieldProps) {
  const { t, locale } = useTranslation('events');
  const isOffered = useAreRepeatsOffered();
  const chosen = readRepeat(rule) ?? 'none';
  function choose(next: (typeof choices)[number]) {
    // A rule from elsewhere, which looks like none, stays until somebody wants another.
    if (next !== chosen) onChange(next === 'none' ? null : repeatRules[next]);
  }
  const offered = choices.filter(value => isOffered || value === 'none' || value === chosen);
  if (offered.length === 1) return null;
  const write = new Intl.DateTimeFormat(getUiLanguageTag(locale), { ...dayFields, timeZone }).format;
  const dates = listNext(start, timeZone, chosen === 'none' ? repeatRules.weekly : rule);
  // Its room is there from the start: the buttons below stay under the pointer.
  const hint = (
    <span style={{ visibility: chosen === 'none' ? 'hidden' : 'visible' }}>
      {dates.length > 0 && `${t('detail.thenDates', { dates: dates.map(write).join(' · ') })}. `}
      {t('field.repeatsHint')}
    </span>
  );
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
