import { isUnclear } from '#business/contract/keepRequestId.ts';
import type { SendDecision } from '../center/sending.ts';
import type { Appeal } from './appeals.ts';
import type { LaneDecision } from './laneRecords.ts';
import { type LaneWish, sendLaneDecision } from './reviewLanes.ts';
import { shadowModeration } from './shadowModeration.ts';

type TextAnswer = 'denied' | 'accepted' | 'dismissed' | 'confirmed';
export type Answer = TextAnswer | 'under_review';

/** Either about what somebody has done to a person, or about what the machine noticed. */
type AppealWish =
  { readonly lane: LaneWish } | { readonly textId: string; readonly answer: TextAnswer; readonly reason: string };

export function toWish(appeal: Appeal, answer: Answer, reason: string, requestId: string): AppealWish {
  if (appeal.kind === 'text') return { textId: appeal.id, answer: answer as TextAnswer, reason };
  const { id, updatedAt } = appeal.row;
  return { lane: ['appeals', { id, updatedAt }, answer as LaneDecision, reason, requestId] };
}

/**
 * What the machine noticed is decided without an id by which the backend knows a decision again, so it refuses one that
 * comes twice. Whether that was this one shows in the list.
 */
export const sendAppealAnswer: SendDecision<AppealWish> = async (wish, attempt) => {
  if ('lane' in wish) return sendLaneDecision(wish.lane, attempt);
  const { textId: id, answer: wanted, reason } = wish;
  const answer =
    wanted === 'dismissed' || wanted === 'confirmed'
      ? await shadowModeration.review(id, wanted, reason)
      : await shadowModeration.answerAppeal(id, wanted, reason);
  if (answer.ok || !attempt.isRepeated || isUnclear(answer)) return answer;
  const list = await shadowModeration.list();
  if (!list.ok) return list;
  return list.data.data.some(one => one.id === id) ? answer : { ok: true, data: undefined };
};
