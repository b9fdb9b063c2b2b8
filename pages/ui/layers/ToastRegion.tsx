import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useLate } from './late/useLate.ts';

export type ToastTone = 'info' | 'success' | 'error';

interface ToastAction {
  label: string;
  onSelect: () => void;
  /** The person has dealt with it, in this way or by closing it. */
  onClose?: () => void;
  /** Takes the toast back when it is aborted. */
  until?: AbortSignal;
}

export interface PushedToast {
  text: string;
  tone: ToastTone;
  detail: string | undefined;
  action: ToastAction | undefined;
}

export type ToastWords = Omit<PushedToast, 'action'>;

const pushed = createStore<readonly PushedToast[]>([]);
/** All that toasts offer to the person who is here now. */
let offers = new AbortController();
let sendElsewhere: ((words: ToastWords) => boolean) | undefined;
const loadToasts = async () => (await import('./late/ToastStack.tsx')).ToastStack;

/**
 * Says something for a moment, without taking the focus. `detail` is a second, quieter line. With an action it stays until
 * the person has dealt with it.
 */
export function pushToast(text: string, tone: ToastTone = 'info', detail?: string, action?: ToastAction) {
  if (!action && sendElsewhere?.({ text, tone, detail })) return;
  const offered = action && { ...action, until: AbortSignal.any([offers.signal, action.until ?? offers.signal]) };
  pushed.update(toasts => [...toasts, { text, tone, detail, action: offered }]);
}

/** For words that another window has sent. */
export const showToast = (words: ToastWords) => pushed.update(toasts => [...toasts, { ...words, action: undefined }]);

/** Offers all words to another window first: true where it takes them. Answers the function that ends it. */
export function sendToasts(send: (words: ToastWords) => boolean): () => void {
  sendElsewhere = send;
  return () => {
    sendElsewhere = undefined;
  };
}

/** When a person leaves: what was offered to them waits for nobody else. */
export function withdrawOffers() {
  offers.abort();
  offers = new AbortController();
}

/** Where the window's toasts appear. Rendered once. */
export function ToastRegion() {
  const Toasts = useLate(
    useStoreValue(pushed, toasts => toasts.length),
    loadToasts,
  );
  return Toasts && <Toasts pushed={pushed} />;
}
