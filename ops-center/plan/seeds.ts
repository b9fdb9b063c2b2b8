import { keysOf } from '#core/values/keysOf.ts';
import { type PlanningTexts, storedPlanningTexts } from '#i18n/locales/planningResources.ts';
import { defaultExperiment, type ExperimentDay } from './calendar.ts';
import type { PlanRecord } from './records.ts';
import { pending, type Stage, type Status, unassigned } from './vocabulary.ts';

type SeedName = keyof PlanningTexts extends infer Key ? (Key extends `seed.${infer Name}` ? Name : never) : never;

const seed = (id: string, title: SeedName, stage: Stage, status: Status): PlanRecord => ({
  id,
  title: storedPlanningTexts[`seed.${title}`],
  program: 'all',
  stage,
  status,
  owner: unassigned,
  nextStep: storedPlanningTexts['seed.assign'],
  missing: '',
  unverifiedMetrics: '',
  decision: '',
  evidence: '',
  aiNote: '',
  notes: '',
  dueDate: '',
  priority: 'normal',
  updatedAt: '2026-11-14',
});

/** What a new plan begins with. */
export const seedRecords: readonly PlanRecord[] = [
  seed('OPS-01', 'checkApplication', 'application', 'REVIEW'),
  seed('OPS-02', 'proveAccounts', 'social', 'REVIEW'),
  seed('OPS-03', 'writeRules', 'eligibility', 'REVIEW'),
  seed('OPS-04', 'draftAgreement', 'contract', pending),
  seed('OPS-05', 'settleLive', 'live', pending),
  seed('OPS-06', 'checkProvider', 'payout', 'BLOCKED'),
  seed('GRW-01', 'approveCalendar', 'campaign', pending),
  seed('GRW-02', 'verifyDownloads', 'performance', 'REVIEW'),
];

const stored = new Map<string, PlanRecord | ExperimentDay>(
  [...seedRecords, ...(defaultExperiment() ?? [])].map(entry => [entry.id, entry]),
);
const keys = new Map(
  keysOf(storedPlanningTexts)
    .filter(key => key.startsWith('seed.'))
    .map(key => [storedPlanningTexts[key], key as `seed.${SeedName}`]),
);

export type WriteText = (key: `seed.${SeedName}` | 'unassigned') => string;

/** An entry as people read it: what came with the plan in their language, and what somebody wrote as they wrote it. */
export function displaySeedRecord<Entry extends { readonly id: string }>(entry: Entry, write: WriteText): Entry {
  const seeded: Readonly<Record<string, unknown>> = { ...stored.get(entry.id) };
  const read = Object.entries(entry).map(([name, value]) => {
    if (name === 'owner' && value === unassigned) return [name, write('unassigned')];
    const key = value === seeded[name] ? keys.get(value) : undefined;
    return [name, key ? write(key) : value];
  });
  return Object.fromEntries(read) as Entry;
}

/**
 * The way back: what somebody left as they read it stays as it is stored, so that others read it in their language. It may
 * have been changed in another window in the meantime, and is then `latest`.
 */
export function preserveUneditedText<Values extends object>(
  typed: Values,
  stored: Readonly<Record<string, unknown>>,
  write: WriteText,
  latest = stored,
): Values {
  const read: Readonly<Record<string, unknown>> = displaySeedRecord({ id: '', ...stored }, write);
  const kept = Object.entries(typed).map(([name, value]) => [name, value === read[name] ? latest[name] : value]);
  return Object.fromEntries(kept) as Values;
}
