import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { useImageAddress } from '#ui/media/useImageAddress.ts';
import { CommunityMark } from '../../branding/CommunityArt.tsx';
import { EventCover } from '../../events/EventCover.tsx';
import { useCommunity } from '../../joined/useCommunity.ts';
import { EventLine } from '../look/EventLine.tsx';
import type { EventStepProps } from './eventDraft.ts';
import './EventPreview.css';

/** The card as others will see it, growing with what is filled in. */
export function EventPreview({ draft }: Pick<EventStepProps, 'draft'>) {
  const { t } = useTranslation('events');
  const { communityId = '', isAllDay, recurrenceRule, capacity } = draft;
  const community = useCommunity(communityId);
  const coverImage = useImageAddress(draft.cover);
  const startsAt = draft.start.toISOString();
  return (
    <div className="communities-event-preview">
      <EventCover
        event={{
          id: 'draft',
          communityId,
          startsAt,
          isAllDay,
          scheduleTimezone: draft.timeZone,
          ...(coverImage && { coverImage }),
        }}
      >
        {community && <CommunityMark community={community} size={30} />}
      </EventCover>
      <p>
        <b>{draft.title.trim() || t('review.untitled')}</b>
        <Tag>{t(`type.${draft.type}`)}</Tag>
      </p>
      <small>
        <EventLine
          event={{
            startsAt,
            isAllDay,
            scheduleTimezone: draft.timeZone,
            attendeeCount: 0,
            capacity,
            ...(recurrenceRule && { recurrenceRule }),
          }}
        />
      </small>
      {draft.shortDescription && <p>{draft.shortDescription}</p>}
    </div>
  );
}
