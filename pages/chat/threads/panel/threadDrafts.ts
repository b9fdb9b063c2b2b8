import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** What the person has begun to write, by thread. It stays while they are signed in, whatever closes the panel. */
export const threadDrafts = kept('threadDrafts', () => createStore<ReadonlyMap<string, string>>(new Map()));
