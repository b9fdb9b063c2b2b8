import { keepRequestId } from '#core/backend/keepRequestId.ts';
import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Outlives the dialog: whoever closes it after an unclear end, and then shares just the same, shares it once. */
export const shareAttempts = kept('productShareAttempts', keepRequestId);

/** Counts what the person has shared in communities, so that lists of shares are read again. */
export const sharesChanged = kept('productSharesChanged', () => createStore(0));
