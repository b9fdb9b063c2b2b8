import { useMemo } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { RadioGroup } from '#ui/choices/RadioGroup.tsx';
import { Combobox } from '#ui/fields/Combobox.tsx';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { EventStepProps } from './eventDraft.ts';
import { moveToZone } from './eventDraft.ts';

/** Times are those of the place where it happens. */
export function ScheduleStep({ draft, onChange }: EventStepProps) {
  const { t } = useTranslation('events');
  const { start, end, timeZone, isAllDay } = draft;
  const zones = useMemo(() => {
    const named = [timeZone, 'UTC', ...Intl.supportedValuesOf('timeZone')];
    return [...new Set(named)].map(value => ({ value, label: value.replaceAll('_', ' ') }));
  }, [timeZone]);
  return (
    <>
      <Field label={t('field.starts')} required>
        <DateTimeField
          value={start}
          timeZone={timeZone}
          // The end keeps its distance.
          onChange={next => onChange({ start: next, end: end && new Date(+end + +next - +start) })}
        />
      </Field>
      <Field label={t('field.ends')}>
        <DateTimeField value={end} timeZone={timeZone} onChange={next => onChange({ end: next })} />
      </Field>
      <Field label={t('field.timezone')}>
        <Combobox value={timeZone} options={zones} onChange={zone => zone && onChange(moveToZone(draft, zone))} />
      </Field>
      <Checkbox label={t('field.allDay')} checked={isAllDay} onChange={next => onChange({ isAllDay: next })} />
    </>
  );
}

/** Most people meet somewhere. */
export const places = {
  physical: 'physical',
  community: 'community',
  voice_room: 'voiceRoom',
  video_room: 'videoRoom',
  external: 'external',
  none: 'none',
} as const;

export function LocationStep({ draft, onChange }: EventStepProps) {
  const { t } = useTranslation('events');
  const { t: tFeed } = useTranslation('feed');
  return (
    <>
      <Field label={t('field.locationType')}>
        <RadioGroup
          value={draft.locationType}
          onChange={locationType => onChange({ locationType })}
          options={Object.entries(places).map(([value, name]) => ({ value, label: t(`location.${name}`) }))}
        />
      </Field>
      {draft.locationType === 'physical' && (
        <Field label={tFeed('event.card.place')} required>
          <TextInput value={draft.venue} onChange={venue => onChange({ venue })} maxLength={200} required />
        </Field>
      )}
      {draft.locationType === 'external' && (
        <Field label={t('field.externalUrl')}>
          <TextInput
            type="url"
            placeholder="https://"
            value={draft.meetingUrl}
            onChange={meetingUrl => onChange({ meetingUrl })}
          />
        </Field>
      )}
    </>
  );
}
