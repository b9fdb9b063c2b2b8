import type { CommunityEvent } from '#communities/events/communityEvent.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import type { CommunityMeetingRoom } from './meetingRoom.ts';

/** When people meet in a room next. */
export interface NextMeeting {
  readonly startsAt: string;
  readonly endsAt?: string | undefined;
  /** Where it stands among the events of the community. */
  readonly eventId?: string;
}

/** Some events name their room, others only the channel that leads to it. */
const isIn = ({ id, channelId }: CommunityMeetingRoom, { metadata, locationData, ...event }: CommunityEvent): boolean =>
  metadata.meetingRoomId === id ||
  (channelId !== null && (locationData.channelId === channelId || event.channelId === channelId));

/** The room may not tell its plan, and doesn't know what people have planned there as an event. */
export function findNextMeeting(
  room: CommunityMeetingRoom,
  events: readonly CommunityEvent[],
  now = serverClock.now(),
): NextMeeting | undefined {
  const plans: NextMeeting[] = events
    .filter(event => !event.cancelledAt && isIn(room, event))
    .map(({ id: eventId, startsAt, endsAt }) => ({ eventId, startsAt, endsAt }));
  if (room.scheduledFor) plans.push({ startsAt: room.scheduledFor });
  return plans
    .filter(({ startsAt }) => Date.parse(startsAt) > now)
    .toSorted((one, other) => Date.parse(one.startsAt) - Date.parse(other.startsAt))[0];
}
