import { createStore } from '#core/state/store.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { SupportRequest } from './supportRequests.ts';

const storageKey = 'zuvan.supportRequest.v1';
const nothing: SupportRequest = { subject: '', message: '' };

/** What the person has written to support and not sent yet. It outlives a look elsewhere and a restart. */
export const unsentRequest = kept('unsentRequest', ({ userId }) => {
  const own = createPersonalStorage(userId);
  const { subject = '', message = '' } = own.read(storageKey);
  const store = createStore<SupportRequest>({ subject: String(subject), message: String(message) });
  function set(request: SupportRequest): void {
    store.set(request);
    own.write(storageKey, request.subject || request.message ? { ...request } : {});
  }
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    change: (changes: Partial<SupportRequest>) => set({ ...store.getSnapshot(), ...changes }),
    clear: () => set(nothing),
  };
});
