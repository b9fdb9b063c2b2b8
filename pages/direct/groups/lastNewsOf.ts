import type { GroupConversation } from '../records/groupConversation.ts';

/** When somebody last wrote in a group, or began the call that goes on there. */
export function lastNewsOf({ activeCall, lastMessage, updated_at }: GroupConversation): string {
  const said = lastMessage?.createdAt ?? updated_at;
  return activeCall && Date.parse(activeCall.startedAt) > Date.parse(said) ? activeCall.startedAt : said;
}
