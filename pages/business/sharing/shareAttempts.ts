import { keepRequestId } from '#core/backend/keepRequestId.ts';
import { createStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Outlives the dialog: whoever closes it after an unclear end, and then shares just the same, shares it once. */
export const shareAttempts = kept('productShareAttempts', keepRequestId);

interface UnconfirmedShare {
  readonly productId: string;
  readonly kind: 'message' | 'community';
  /** Sends the very same once more. */
  retry(): Promise<ServiceResult>;
}

/** The last one of which nobody knows whether it arrived. The next time somebody shares the product they are told. */
export const unconfirmedShare = kept('unconfirmedProductShare', () =>
  createStore<UnconfirmedShare | undefined>(undefined),
);

/** Counts what the person has shared in communities, so that lists of shares are read again. */
export const sharesChanged = kept('productSharesChanged', () => createStore(0));
