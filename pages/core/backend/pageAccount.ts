import { createStore } from '../state/store.ts';

/** Whose data this page shows and changes; null before a sign-in. Another window may have signed in somebody else. */
export const pageAccount = createStore<string | null>(null);
