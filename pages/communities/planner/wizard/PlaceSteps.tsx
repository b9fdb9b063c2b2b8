import { useEffect, useEffectEvent, useMemo } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { RadioGroup } from '#ui/choices/RadioGroup.tsx';
import { Combobox } from '#ui/fields/Combobox.tsx';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { useTypedAddress } from '#ui/fields/useTypedAddress.ts';
import { RepeatField } from '../look/RepeatField.tsx';
import { listVoiceRooms } from '../look/voiceRooms.ts';
import { meetingRoomField } from '../meetingRoomField.ts';
import { type EventStepProps, moveToPlace, moveToZone, takeWholeDays } from './eventDraft.ts';
import { useJoined } from './useJoined.ts';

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
          isDay={isAllDay}
          value={start}
          timeZone={timeZone}
          // The end keeps its distance.
          onChange={next => onChange({ start: next, end: end && new Date(+end + +next - +start) })}
        />
      </Field>
      <Field label={t('field.ends')}>
        <DateTimeField
          isDay={isAllDay}
          value={end}
          beside={start}
          timeZone={timeZone}
          onChange={next => onChange({ end: next })}
          onEmpty={() => onChange({ end: null })}
        />
      </Field>
      <Field label={t('field.timezone')}>
        <Combobox value={timeZone} options={zones} onChange={zone => zone && onChange(moveToZone(draft, zone))} />
      </Field>
      <Checkbox
        label={t('field.allDay')}
        checked={isAllDay}
        onChange={next => onChange(next ? takeWholeDays(draft) : { isAllDay: false })}
      />
      <RepeatField
        rule={draft.recurrenceRule}
        start={start}
        timeZone={timeZone}
        onChange={recurrenceRule => onChange({ recurrenceRule })}
      />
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
  const { use, userId } = useShell();
  const videoRoomField = use(meetingRoomField);
  const communities = useJoined().filter(({ id }) => !draft.communityId || id === draft.communityId);
  const meetingAddress = useTypedAddress(draft.meetingUrl, meetingUrl => onChange({ meetingUrl }));
  const rooms = communities.flatMap(community => listVoiceRooms(userId, community).map(room => ({ room, community })));
  const isRoomWanted = draft.locationType === 'voice_room' && draft.communityId && !draft.roomId;
  const first = isRoomWanted ? rooms[0]?.room.id : undefined;
  const chooseFirst = useEffectEvent((roomId: string) => onChange({ roomId }));
  // Right after the start the rooms come later than the choice to meet in one.
  useEffect(() => {
    if (first) chooseFirst(first);
  }, [first]);
  /** Whoever hasn't said yet for which community they plan says it with the room. */
  function chooseRoom(roomId: string, community = rooms.find(({ room }) => room.id === roomId)?.community) {
    onChange({ roomId, ...(!draft.communityId && moveToPlace(draft, community)) });
  }
  return (
    <>
      <Field label={t('field.locationType')}>
        <RadioGroup
          value={draft.locationType}
          // Each kind has rooms of its own.
          onChange={locationType => onChange({ locationType, roomId: '' })}
          options={Object.entries(places)
            .filter(([value]) => value !== 'video_room' || videoRoomField)
            .map(([value, name]) => ({ value, label: t(`location.${name}`) }))}
        />
      </Field>
      {draft.locationType === 'physical' && (
        <Field label={tFeed('event.card.place')} required>
          <TextInput value={draft.venue} onChange={venue => onChange({ venue })} maxLength={200} required />
        </Field>
      )}
      {draft.locationType === 'voice_room' && rooms.length > 0 && (
        <Field label={t('location.voiceRoom')}>
          <Select
            value={draft.roomId || null}
            placeholder={t('location.chooseRoom')}
            onChange={roomId => chooseRoom(roomId)}
            options={rooms.map(({ room, community }) => ({
              value: room.id,
              label: draft.communityId ? room.name : `${room.name} · ${community.name}`,
            }))}
          />
        </Field>
      )}
      {draft.locationType === 'video_room' && videoRoomField && (
        <Lazy load={videoRoomField} props={{ communities, value: draft.roomId, onChange: chooseRoom }} />
      )}
      {draft.locationType === 'external' && (
        <Field label={t('field.externalUrl')}>
          <TextInput {...meetingAddress} placeholder="https://" />
        </Field>
      )}
    </>
  );
}
