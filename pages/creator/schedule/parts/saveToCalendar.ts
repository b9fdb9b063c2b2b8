import { postLinkClient } from '#chat/links/postLinkClient.ts';
import { downloadEventIcs } from '#communities/events/eventIcs.ts';
import type { BroadcasterScheduleItem } from '../../channel/scheduleItem.ts';

/** As a file that every calendar reads. Its link leads to whoever will be live. */
export async function saveToCalendar(item: BroadcasterScheduleItem, userId: string): Promise<void> {
  const { id, title, description, startsAt, endsAt, timezone: scheduleTimezone } = item;
  const link = await postLinkClient.resolvePublicSharePath('profile', userId, `zuvan://user/${userId}`);
  const when = { startsAt, ...(endsAt && { endsAt }), isAllDay: false, scheduleTimezone };
  const updatedAt = new Date().toISOString();
  downloadEventIcs({ id, title, description, ...when, updatedAt, locationData: {} }, link);
}
