import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { SocialProvider } from './socialProviders.ts';

/** A provider's page is open in the browser, or somebody has just come back from it. */
export interface PendingSocialSignIn {
  readonly provider: SocialProvider;
  readonly purpose: 'sign-in' | 'link';
  readonly status: 'connecting' | 'exchanging';
  /** Milliseconds since the epoch. */
  readonly startedAt: number;
}

/** Whoever closed the browser's page never comes back. */
const patience = 180_000;

const store = createStore<PendingSocialSignIn | null>(null);
let timer: ReturnType<typeof setTimeout> | undefined;

export const pendingSocialSignIn: ReadableStore<PendingSocialSignIn | null> = store;

export function beginPendingSocialSignIn(provider: SocialProvider, purpose: PendingSocialSignIn['purpose']): void {
  clearTimeout(timer);
  store.set({ provider, purpose, status: 'connecting', startedAt: Date.now() });
  timer = setTimeout(() => store.set(null), patience);
}

export function markPendingSocialSignInExchanging(provider: SocialProvider): void {
  store.update(pending => (pending?.provider === provider ? { ...pending, status: 'exchanging' } : pending));
}

/** Leaves another provider's alone. */
export function clearPendingSocialSignIn(provider: SocialProvider): void {
  if (store.getSnapshot()?.provider !== provider) return;
  clearTimeout(timer);
  store.set(null);
}
