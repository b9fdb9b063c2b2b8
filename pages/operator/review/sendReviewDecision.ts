import type { SendDecision } from '../center/sending.ts';
import { productMediaReviewService } from './productMediaReviewService.ts';

export const sendReviewDecision: SendDecision<Parameters<typeof productMediaReviewService.decide>> = wish =>
  productMediaReviewService.decide(...wish);
