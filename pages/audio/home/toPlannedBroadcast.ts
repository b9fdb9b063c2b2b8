import type { PlannedBroadcast } from '#feed/events/plannedBroadcasts.ts';
import { isEpisode } from '../catalogue/isEpisode.ts';
import type { AudioFeedItem } from './audioFeedItem.ts';
import { HeardReminder } from './HeardReminder.tsx';

/** A broadcast that is still to come, among the events of home. Nothing for all else that can be heard. */
export function toPlannedBroadcast({ audio }: AudioFeedItem): readonly PlannedBroadcast[] {
  if (isEpisode(audio) || audio.status !== 'scheduled') return [];
  const { id, communityId, title, startsAt, scheduledEndAt, coverUrl } = audio;
  return [
    {
      id,
      communityId,
      title,
      startsAt,
      status: 'published',
      isAllDay: false,
      scheduleTimezone: '',
      ...(scheduledEndAt && { endsAt: scheduledEndAt }),
      ...(coverUrl && { coverImage: coverUrl }),
      Reminder: HeardReminder,
    },
  ];
}
