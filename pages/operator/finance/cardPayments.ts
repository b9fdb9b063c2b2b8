import type { Fresh } from '#business/contract/businessCalls.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { instant, list, optional, record, text, type ValueOf, wholeNumber } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { SendDecision } from '../center/sending.ts';
import { callFinance, nothing } from './callFinance.ts';

const payment = record({
  orderId: text(200),
  productId: text(200),
  grossMinor: wholeNumber(),
  paymentRecordedAt: optional(instant),
});
/** A card payment that doesn't fit its order. */
export type CardPayment = ValueOf<typeof payment> & { readonly id: string };

const queueFailed = failure('PAYMENT_QUEUE_FAILED', 'The card payments to review could not be read.');
/** In milliseconds. */
const life = 30_000;

export async function listCardPayments(): Promise<ServiceResult<Fresh<readonly CardPayment[]>>> {
  const until = serverClock.now() + life;
  const answer = await callFinance('tami_finance_review_queue_v1', {}, list(payment, 1_000), queueFailed);
  if (!answer.ok) return answer;
  return { ok: true, data: { data: answer.data.map(one => ({ ...one, id: one.orderId })), until } };
}

export const noteCardPayment = (p_order: string, p_reason: string, p_request: string): Promise<ServiceResult> =>
  callFinance('record_tami_finance_review_v1', { p_order, p_request, p_reason }, nothing);

export const sendPaymentNote: SendDecision<Parameters<typeof noteCardPayment>> = wish => noteCardPayment(...wish);
