import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useLate } from './late/useLate.ts';

export type ToastTone = 'info' | 'success' | 'error';

interface ToastAction {
  label: string;
  onSelect: () => void;
  /** Takes the toast back when it is aborted. */
  until?: AbortSignal;
}

export interface PushedToast {
  text: string;
  tone: ToastTone;
  detail: string | undefined;
  action: ToastAction | undefined;
}

const pushed = createStore<readonly PushedToast[]>([]);
const loadToasts = async () => (await import('./late/Toasts.tsx')).Toasts;

/**
 * Says something for a moment, without taking the focus. `detail` is a second, quieter line. With an action it stays until
 * the person has dealt with it.
 */
export function pushToast(text: string, tone: ToastTone = 'info', detail?: string, action?: ToastAction) {
  pushed.update(toasts => [...toasts, { text, tone, detail, action }]);
}

/** Where the window's toasts appear. Rendered once. */
export function ToastRegion() {
  const Toasts = useLate(
    useStoreValue(pushed, toasts => toasts.length),
    loadToasts,
  );
  return Toasts && <Toasts pushed={pushed} />;
}
