import { createStore, type ReadableStore } from '#core/state/store.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { defaultExperiment } from './calendar.ts';
import { type PlanContent, sanitizeCenterSnapshot, toPlanFile } from './planFile.ts';
import { seedRecords } from './seeds.ts';

/** What has been changed in a plan, as it is stored and saved. */
export interface PlanAuditEntry {
  readonly message: string;
  /** Whether the message ends in words of the person or in the kind of what they changed. */
  readonly event?: 'updated' | 'updated-kind';
  readonly at: string;
}

export interface PlanningState extends PlanContent {
  /** The newest first. */
  readonly audit: readonly PlanAuditEntry[];
}

export interface PlanStore extends ReadableStore<PlanningState> {
  /** What was stored and can't be read, as it was. It lies apart until somebody has taken it along. */
  readonly unread: ReadableStore<string | undefined>;
  forgetUnread(): void;
  /** Answers false when this computer doesn't keep the change: the plan then stays as it was. */
  save(content: Partial<PlanContent>, change: Pick<PlanAuditEntry, 'message' | 'event'>): boolean;
  /** Takes over what is changed in other windows, until the answer is called. */
  follow(): () => void;
}

const mostChanges = 500;

export function createPlanStore(key: string, storage: PageStorage = localPageStorage): PlanStore {
  const apart = `${key}:unreadable:`;
  const findUnread = () => storage.keys().find(one => one.startsWith(apart));
  const readUnread = () => storage.read(findUnread() ?? '') ?? undefined;

  /** Undefined where there is none. One that can't be read makes room for the next, but is never lost. */
  function read(): PlanningState | undefined {
    const text = storage.read(key);
    const found = text === null ? undefined : readPlan(storage.readJson(key));
    if (text !== null && !found && storage.write(apart + Date.now(), text)) storage.remove(key);
    return found;
  }
  const plan = createStore(read() ?? beginPlan());
  const unread = createStore(readUnread());
  return {
    getSnapshot: plan.getSnapshot,
    subscribe: plan.subscribe,
    unread,
    forgetUnread() {
      storage.remove(findUnread() ?? '');
      unread.set(readUnread());
    },
    save(content, change) {
      // There was no room to put it apart.
      if (storage.read(key) !== null && !readPlan(storage.readJson(key))) return false;
      const before = plan.getSnapshot();
      const audit = [{ ...change, at: new Date().toISOString() }, ...before.audit].slice(0, mostChanges);
      const next = { ...before, ...content, audit };
      const isKept = storage.writeJson(key, { ...toPlanFile(next), audit });
      if (isKept) plan.set(next);
      return isKept;
    },
    follow() {
      const readAgain = (event: StorageEvent) => {
        if (event.key !== key) return;
        plan.update(last => read() ?? last);
        unread.set(readUnread());
      };
      window.addEventListener('storage', readAgain);
      return () => window.removeEventListener('storage', readAgain);
    },
  };
}

const beginPlan = (): PlanningState => ({
  records: seedRecords,
  budgetDrafts: [],
  experiment: defaultExperiment() ?? [],
  observations: [],
  audit: [],
});

function readPlan(stored: unknown): PlanningState | undefined {
  const { audit = [], ...file } = isRecord(stored) ? stored : {};
  const known = sanitizeCenterSnapshot(file);
  if (!known.ok) return undefined;
  return { ...beginPlan(), ...known.data, audit: Array.isArray(audit) ? (audit as PlanAuditEntry[]) : [] };
}
