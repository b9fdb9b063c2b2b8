import { createStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';

export type ShareKind = 'message' | 'community';

interface UnconfirmedShare {
  readonly productId: string;
  readonly kind: ShareKind;
  /** All that it says, and to whom. */
  readonly wish: string;
  /** By which the backend knows it again. */
  readonly requestId: string;
  /** Sends the very same once more. */
  retry(): Promise<ServiceResult>;
}

/**
 * What was shared last of each product in each way, where nobody knows whether it arrived. It outlives the dialog: the
 * next time somebody shares the product they are told, and whoever then shares just the same shares it once.
 */
export const unconfirmedShares = kept('unconfirmedProductShares', () => createStore<readonly UnconfirmedShare[]>([]));

/** Counts what the person has shared in communities, so that lists of shares are read again. */
export const sharesChanged = kept('productSharesChanged', () => createStore(0));
