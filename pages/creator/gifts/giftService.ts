import { createProcedureCalls } from '#core/backend/createProcedureCalls.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { Field } from '#core/values/replyFields.ts';
import { failure } from '#core/values/serviceResult.ts';
import { type GiftSettings, giftSettings, giftStage, receivedGifts, sentGift } from './giftRecords.ts';

export interface LiveGift {
  /** Whole Kivo. */
  readonly amount: number;
  readonly message: string | null;
  readonly hideName: boolean;
  /** Given again, it is the same gift. */
  readonly requestId: string;
}

const unreadable = failure('GIFTS_FAILED', 'The gifts of a stream gave no readable answer.');
const done = () => true;

/** `hideAmounts` is `p_hide_amounts`. */
const toParameter = (name: string) => `p_${name.replaceAll(/[A-Z]/g, letter => `_${letter.toLowerCase()}`)}`;

/** What viewers give creators in their streams, and what these do with it. Only the backend moves Kivo. */
export function createGiftService(backend: Pick<ServiceBackend, 'getClient'>) {
  const call = createProcedureCalls(backend, unreadable);
  const read = <Value>(procedure: string, args: object, as: Field<Value>) =>
    call(procedure, args, reply => readReply(as, reply));
  const answer = (p_gift_id: string, p_answer: 'thank' | 'pin' | 'unpin' | 'hide_message') =>
    call('answer_live_gift_v1', { p_gift_id, p_answer }, done);
  return {
    readStage: (p_session_id: string) => read('read_live_gift_stage_v1', { p_session_id }, giftStage),

    /** Answers the gift that was given with this id, whatever is asked for now. */
    send: (p_session_id: string, { amount, message, hideName, requestId }: LiveGift) =>
      read(
        'send_live_gift_v1',
        {
          p_session_id,
          p_amount: amount,
          p_message: message,
          p_hide_name: hideName,
          p_request_id: requestId,
        },
        sentGift,
      ),

    readSessionGiftView: (p_session_id: string) => read('read_my_live_gifts_v1', { p_session_id }, receivedGifts),
    acknowledgeSessionGifts: (p_session_id: string) => call('acknowledge_live_gifts_v1', { p_session_id }, done),
    thankGift: (giftId: string) => answer(giftId, 'thank'),
    /** It stands on top of the others until it is taken down again. */
    pinGift: (giftId: string, isPinned = true) => answer(giftId, isPinned ? 'pin' : 'unpin'),
    hideGiftMessage: (giftId: string) => answer(giftId, 'hide_message'),
    thankSessionGifts: (p_session_id: string) => call('thank_live_gifts_v1', { p_session_id }, done),

    /** Takes the place of the last one. */
    createGiftGoal: (p_session_id: string, p_name: string, p_target: number) =>
      call('create_live_gift_goal_v1', { p_session_id, p_name, p_target }, done),

    readSettings: () => read('read_my_gift_settings_v1', {}, giftSettings),
    /** What isn't named stays. */
    updateGiftSettings: (changes: Partial<GiftSettings>) =>
      call(
        'update_my_gift_settings_v1',
        Object.fromEntries(Object.entries(changes).map(([name, value]) => [toParameter(name), value])),
        done,
      ),
  };
}

export const giftService = createGiftService(serviceBackend);
