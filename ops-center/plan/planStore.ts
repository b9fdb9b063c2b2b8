import { createStore, type ReadableStore } from '#core/state/store.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { proposeCalendar } from './calendar.ts';
import { checkPlan, type PlanContent, toPlanFile } from './planFile.ts';
import { seedRecords } from './seeds.ts';

/** What has been changed in a plan, as it is stored and saved. */
export interface PlanChange {
  readonly message: string;
  /** Whether the message ends in words of the person or in the kind of what they changed. */
  readonly event?: 'updated' | 'updated-kind';
  readonly at: string;
}

export interface Plan extends PlanContent {
  /** The newest first. */
  readonly audit: readonly PlanChange[];
}

export interface PlanStore extends ReadableStore<Plan> {
  /** Answers false when this computer doesn't keep the change: the plan then stays as it was. */
  save(content: Partial<PlanContent>, change: Pick<PlanChange, 'message' | 'event'>): boolean;
  /** Takes over what is changed in other windows, until the answer is called. */
  follow(): () => void;
}

const mostChanges = 500;

export function createPlanStore(key: string, storage: PageStorage = localPageStorage): PlanStore {
  const plan = createStore(readPlan(storage.readJson(key)));
  return {
    getSnapshot: plan.getSnapshot,
    subscribe: plan.subscribe,
    save(content, change) {
      const before = plan.getSnapshot();
      const audit = [{ ...change, at: new Date().toISOString() }, ...before.audit].slice(0, mostChanges);
      const next = { ...before, ...content, audit };
      const isKept = storage.writeJson(key, { ...toPlanFile(next), audit });
      if (isKept) plan.set(next);
      return isKept;
    },
    follow() {
      const read = (event: StorageEvent) => event.key === key && plan.set(readPlan(storage.readJson(key)));
      window.addEventListener('storage', read);
      return () => window.removeEventListener('storage', read);
    },
  };
}

/** A new plan where there is none. */
function readPlan(stored: unknown): Plan {
  const { audit = [], ...file } = isRecord(stored) ? stored : {};
  const known = checkPlan(file);
  return {
    records: seedRecords,
    budgetDrafts: [],
    experiment: proposeCalendar() ?? [],
    observations: [],
    ...(known.ok && known.data),
    audit: known.ok && Array.isArray(audit) ? (audit as PlanChange[]) : [],
  };
}
