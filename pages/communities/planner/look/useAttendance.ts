import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';

/** How many come, and of how many places. */
export function useAttendance({ attendeeCount: count, capacity }: Pick<CommunityEvent, 'attendeeCount' | 'capacity'>) {
  const { t } = useTranslation('events');
  return capacity === null ? t('card.attendees', { count }) : t('card.attendeesCapacity', { count, capacity });
}
