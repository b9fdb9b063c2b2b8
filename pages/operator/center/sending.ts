import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';

export interface Attempt {
  readonly shell: Shell;
  /** Nobody knows what has become of the same before. */
  readonly isRepeated: boolean;
}

/** What is answered when the backend knows something else by the same request. */
export const contested = 'REQUEST_CONTESTED';

/** Tells the backend what an operator has decided. The same `wish` counts once, however often it is sent. */
export type SendDecision<Wish> = (wish: Wish, attempt: Attempt) => Promise<ServiceResult>;

export interface Sending {
  readonly send: SendDecision<never>;
  readonly wish: unknown;
}

/** All that belongs to a decision, as plain data that outlives a restart, and what sends it. */
export const sending = <Wish>(send: SendDecision<Wish>, wish: Wish): Sending => ({ send, wish });
