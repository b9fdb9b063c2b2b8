import type { SendDecision } from '../center/sending.ts';
import { productReviewService } from './productReviewService.ts';

export const sendReviewDecision: SendDecision<Parameters<typeof productReviewService.decide>> = wish =>
  productReviewService.decide(...wish);
