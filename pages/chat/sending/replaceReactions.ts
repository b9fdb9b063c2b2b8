import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ReactionSummary } from '../messages/channelMessage.ts';
import { messageReactionService } from '../messages/messageReactionService.ts';

/**
 * Changes the person's own reactions on a message. When it fails, the backend has what it had before, as far as that could
 * be done.
 */
export async function replaceReactions(
  messageId: string,
  before: readonly string[],
  after: readonly string[],
): Promise<ServiceResult<readonly ReactionSummary[]>> {
  const changes = [
    ...before.filter(emoji => !after.includes(emoji)).map(emoji => ({ emoji, isRemoved: true })),
    ...after.filter(emoji => !before.includes(emoji)).map(emoji => ({ emoji, isRemoved: false })),
  ];
  const summaries: ReactionSummary[] = [];
  for (const [at, { emoji, isRemoved }] of changes.entries()) {
    const change = isRemoved ? messageReactionService.removeReaction : messageReactionService.addReaction;
    const answer = await change({ messageId, emoji });
    if (!answer.ok) {
      const removed = changes.slice(0, at).filter(done => done.isRemoved);
      await Promise.all(removed.map(done => messageReactionService.addReaction({ messageId, emoji: done.emoji })));
      return answer;
    }
    summaries.push(answer.data);
  }
  return { ok: true, data: summaries };
}
