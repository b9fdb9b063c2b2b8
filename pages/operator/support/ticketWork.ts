import { createStore } from '#core/state/store.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { TicketWrite } from './supportDeskService.ts';

const storageKey = 'zuvan.supportDesk.v1';

/** What an operator has begun to do about one request. */
export interface TicketWork {
  readonly note: string;
  readonly reply: string;
  readonly caseId: string;
  /** Sent, and not known to be done. Until that is clear, nothing else can be done about the request. */
  readonly open?: TicketWrite | undefined;
  readonly isSending?: boolean;
}

export const noWork: TicketWork = { note: '', reply: '', caseId: '' };

function readWork(stored: unknown): TicketWork {
  const { note = '', reply = '', caseId = '', open } = isRecord(stored) ? stored : {};
  const isWrite = isRecord(open) && isRecord(open.change) && typeof open.requestId === 'string';
  return {
    note: String(note),
    reply: String(reply),
    caseId: String(caseId),
    ...(isWrite && { open: open as unknown as TicketWrite }),
  };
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
      if (work.note || work.reply || work.caseId || work.open) all.set(ticketId, work);
      else all.delete(ticketId);
      store.set(all);
      const stored = [...all].map(([id, { isSending: _, ...rest }]) => [id, rest]);
      own.write(storageKey, Object.fromEntries(stored));
    },
  };
});
