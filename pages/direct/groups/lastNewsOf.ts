import type { GroupConversation } from '../records/groupConversation.ts';

/** When somebody last wrote in a group, when its last call ended, or when the one that goes on there began. */
export function lastNewsOf({ activeCall, lastCall, lastMessage, updated_at }: GroupConversation): string {
  const times = [lastMessage?.createdAt ?? updated_at, lastCall?.endedAt, activeCall?.startedAt];
  return times
    .filter(time => time !== undefined)
    .reduce((latest, time) => (Date.parse(time) > Date.parse(latest) ? time : latest));
}
