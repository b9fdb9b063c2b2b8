import { createStore } from '#core/state/store.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';

const storageKey = 'zuvan.supportDesk.v1';

/** What an operator has written about one request and not sent yet. */
export interface TicketWork {
  readonly note: string;
  readonly reply: string;
  readonly caseId: string;
}

export const noWork: TicketWork = { note: '', reply: '', caseId: '' };

function readWork(stored: unknown): TicketWork {
  const { note = '', reply = '', caseId = '' } = isRecord(stored) ? stored : {};
  return { note: String(note), reply: String(reply), caseId: String(caseId) };
}

/** By request. It outlives a look elsewhere and a restart. */
export const ticketWork = kept('ticketWork', ({ userId }) => {
  const own = createPersonalStorage(userId);
  const begun = Object.entries(own.read(storageKey)).map(([id, work]) => [id, readWork(work)] as const);
  const store = createStore<ReadonlyMap<string, TicketWork>>(new Map(begun));
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    of: (ticketId: string) => store.getSnapshot().get(ticketId) ?? noWork,
    change(ticketId: string, changes: Partial<TicketWork>): void {
      const all = new Map(store.getSnapshot());
      const work = { ...(all.get(ticketId) ?? noWork), ...changes };
      if (work.note || work.reply || work.caseId) all.set(ticketId, work);
      else all.delete(ticketId);
      store.set(all);
      own.write(storageKey, Object.fromEntries(all));
    },
  };
});
