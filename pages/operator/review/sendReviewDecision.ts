import type { SendDecision } from '../center/sending.ts';
import { type DecisionWish, productMediaReviewService, type SeenRevision } from './productMediaReviewService.ts';

type ReviewWish = readonly [seen: SeenRevision, wish: DecisionWish, requestId: string];

export const sendReviewDecision: SendDecision<ReviewWish> = (wish, { isRepeated }) =>
  productMediaReviewService.decide(...wish, isRepeated);
