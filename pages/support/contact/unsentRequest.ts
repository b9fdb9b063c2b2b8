/*
 * Holds one unsent request for the shell's person in a store and writes each change through to
 * that person's storage, from which it starts again.
 */
import { createStore } from '#core/state/store.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { SupportRequest } from './emailOperationsService.ts';

const storageKey = 'zuvan.supportRequest.v1';
/**
 * Each call draws a new id, so beginning anew always means another request.
 */
const begin = (subject = '', message = ''): SupportRequest => ({ subject, message, requestId: crypto.randomUUID() });

/** What the person has written to support and not sent yet. It outlives a look elsewhere and a restart. */
export const unsentRequest = kept('unsentRequest', ({ userId }) => {
  const own = createPersonalStorage(userId);
  // What was stored may be incomplete, so the words fall back to empty and the id to a new one.
  const { subject = '', message = '', requestId } = own.read(storageKey);
  const begun = begin(String(subject), String(message));
  const store = createStore<SupportRequest>(typeof requestId === 'string' ? { ...begun, requestId } : begun);
  function set(request: SupportRequest): void {
    store.set(request);
    own.write(storageKey, request.subject || request.message ? { ...request } : {});
  }
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    // Changed words are a new request and get a new id. Untouched ones keep theirs.
    change(changes: Partial<Omit<SupportRequest, 'requestId'>>) {
      const { subject, message } = { ...store.getSnapshot(), ...changes };
      set(begin(subject, message));
    },
    clear: () => set(begin()),
  };
});
