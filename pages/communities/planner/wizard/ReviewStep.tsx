import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { findWorkspaceChannel } from '../../joined/workspaceChannels.ts';
import { useRepeat } from '../look/useRepeat.ts';
import type { EventStepProps } from './eventDraft.ts';
import { audiences } from './PeopleSteps.tsx';
import { places } from './PlaceSteps.tsx';
import { useJoined } from './useJoined.ts';

/** What the picture beside it doesn't show. */
export function ReviewStep({ draft }: Pick<EventStepProps, 'draft'>) {
  const { t } = useTranslation('events');
  const { start, end, timeZone, isAllDay, venue, meetingUrl, roomId } = draft;
  const community = useJoined().find(({ id }) => id === draft.communityId);
  const repeat = useRepeat(draft.recurrenceRule);
  const write = (date: Date) =>
    isAllDay
      ? dateTimeService.formatEventDay(date, { timeZone })
      : dateTimeService.formatEventStart(date, { timeZone });
  const room = community && findWorkspaceChannel(community, roomId);
  const named = { physical: venue, external: meetingUrl, voice_room: room?.name, video_room: room?.name };
  const place = named[draft.locationType as keyof typeof named]?.trim();
  return (
    <>
      <h3>{draft.title.trim() || t('review.untitled')}</h3>
      <p>{draft.shortDescription.trim() || draft.description.trim() || t('review.noDescription')}</p>
      <KeyValue
        rows={[
          { label: t('wizard.step.schedule'), value: `${write(start)} → ${end ? write(end) : t('review.openEnd')}` },
          ...(repeat ? [{ label: t('field.repeats'), value: repeat }] : []),
          {
            label: t('wizard.step.location'),
            value: place || t(`location.${places[draft.locationType as keyof typeof places]}`),
          },
          { label: t('field.type'), value: t(`type.${draft.type}`) },
          { label: t('field.community'), value: community?.name ?? t('community.personal') },
          { label: t('field.visibility'), value: t(`visibility.${audiences[draft.visibility]}`) },
          { label: t('field.capacity'), value: draft.capacity ?? t('field.capacityPlaceholder') },
        ]}
      />
    </>
  );
}
