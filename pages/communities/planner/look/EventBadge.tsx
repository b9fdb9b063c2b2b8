import { clock } from '#core/realtime/clock.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag, type TagProps } from '#ui/controls/Tag.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { eventCountdownStatus } from '../../events/eventCountdownStatus.ts';

type Status = 'cancelled' | 'live' | 'ended' | 'invited' | 'waitlist' | 'full';

const tones: Record<Status, TagProps['tone']> = {
  cancelled: 'danger',
  live: 'live',
  ended: 'neutral',
  invited: 'accent',
  waitlist: 'info',
  full: 'neutral',
};

/** What matters most about an event at this moment; on quiet days what kind it is. */
export function EventBadge({ event, ...look }: { event: CommunityEvent } & Pick<TagProps, 'size'>) {
  const { t } = useTranslation('events');
  useStoreValue(clock);
  if (event.status === 'draft') return <Tag {...look}>{t('status.draft')}</Tag>;
  const status = findStatus(event);
  if (!status) return <Tag {...look}>{t(`type.${event.type}`)}</Tag>;
  return (
    <Tag {...look} tone={tones[status]}>
      {t(`status.${status}`)}
    </Tag>
  );
}

function findStatus(event: CommunityEvent): Status | undefined {
  const { status, capacity, attendeeCount } = event;
  if (event.cancelledAt || status === 'cancelled') return 'cancelled';
  if (status === 'live') return 'live';
  const phase = eventCountdownStatus(event.startsAt, event.endsAt)?.kind;
  if (status === 'completed' || phase === 'ended') return 'ended';
  if (phase === 'live') return 'live';
  if (event.inviteStatus === 'pending') return 'invited';
  if (event.currentUserRsvp === 'waitlisted') return 'waitlist';
  return capacity !== null && attendeeCount >= capacity ? 'full' : undefined;
}
