import type { ServiceResult } from '#core/values/serviceResult.ts';
import { rootSupportService } from '../rootSupportService.ts';
import type { SavedReplyDelivery } from '../supportRecords.ts';

const stopped = ['suppressed', 'failed', 'cancelled'];

/** How many other answers have gone out since one was written. The request itself doesn’t tell: sending changes nothing else of it. */
export async function countSentReplies(ticketId: string, entryId: string): Promise<ServiceResult<number>> {
  const conversation = await rootSupportService.getConversation(ticketId);
  if (!conversation.ok) return conversation;
  const drafts = conversation.data.data.timeline.items.filter(({ entryKind }) => entryKind === 'customer_reply_draft');
  const written = Date.parse(drafts.find(one => one.entryId === entryId)?.createdAt ?? '');
  const others = drafts.filter(one => one.entryId !== entryId);
  const replies = await Promise.all(
    others.map(({ entryId }) => rootSupportService.getSavedReplyDelivery(ticketId, entryId!)),
  );
  const isSent = ({ queued, delivery }: SavedReplyDelivery) =>
    queued && !(Date.parse(queued.queuedAt) < written) && !stopped.includes(delivery?.state ?? '');
  return { ok: true, data: replies.filter(reply => reply.ok && isSent(reply.data.data)).length };
}
