/*
 * Turns a plan into the content of a file and turns such content back into a checked plan. Opening
 * goes from the size through JSON to sanitizeCenterSnapshot, which asks the validator of each part
 * in turn and returns the first refusal. The plan store reads what it has stored through the same
 * check, so a stricter rule also shuts out plans that are already stored.
 */
import { isRecord } from '#core/values/isRecord.ts';
import { type ExperimentDay, validateExperiment } from './calendar.ts';
import { type Checked, hasOnly, refuse } from './checked.ts';
import { type BudgetDraft, moneyToCents, validateBudget } from './money.ts';
import { type AggregateObservation, evaluateObservation, mostObservations } from './observations.ts';
import { type PlanRecord, validateRecord } from './records.ts';

/** All that people plan, and nothing of what they have done. */
export interface PlanContent {
  readonly records: readonly PlanRecord[];
  readonly budgetDrafts: readonly BudgetDraft[];
  readonly experiment: readonly ExperimentDay[];
  readonly observations: readonly AggregateObservation[];
}

/** The last two may be missing: the plan then keeps its own. */
export type OpenedPlan = Pick<PlanContent, 'records' | 'budgetDrafts'> & Partial<PlanContent>;

const APP_SCHEMA_VERSION = 1;
export const MAX_RECORDS = 300;
const mostBytes = 1024 ** 2;

export const toPlanFile = ({ records, budgetDrafts, experiment, observations }: PlanContent) => ({
  version: APP_SCHEMA_VERSION,
  records,
  budgetDrafts,
  experiment,
  observations,
});

/** Of a plan file that somebody chose. */
export async function openPlanFile(file: File): Promise<Checked<OpenedPlan> | 'unreadable'> {
  if (file.size > mostBytes) return refuse('fileSize');
  // Covers a failed read as well as broken JSON, because the text is awaited inside. Faults of a
  // plan that could be parsed are returned, not thrown.
  try {
    return sanitizeCenterSnapshot(JSON.parse(await file.text()));
  } catch {
    return 'unreadable';
  }
}

export function sanitizeCenterSnapshot(input: unknown): Checked<OpenedPlan> {
  const names = ['version', 'records', 'budgetDrafts', 'experiment', 'observations'];
  // A change log is refused here too; the store takes its own off before it asks.
  if (!isRecord(input) || !hasOnly(input, names)) return refuse('file');
  if (input.version !== APP_SCHEMA_VERSION) return refuse('version');
  const records = checkEach(input.records, MAX_RECORDS, validateRecord, 'record');
  if (!records.ok) return records;
  const { budgetDrafts: drafts = [] } = input;
  const budget = validateBudget(drafts);
  if (!budget.ok) return budget;
  // Asks whether the member is there, not whether it has a value, so null is refused.
  const experiment = 'experiment' in input ? validateExperiment(input.experiment) : undefined;
  if (experiment && !experiment.ok) return experiment;
  const observations =
    'observations' in input
      ? checkEach(input.observations, mostObservations, evaluateObservation, 'observation')
      : undefined;
  if (observations && !observations.ok) return observations;
  // Amounts become numbers in lira: "1,5" is 150 kuruş and then 1.5, which passes the same check
  // when read again.
  const budgetDrafts = budget.data.map(({ name, amount, date = '' }) => ({
    name: name.trim(),
    amount: (moneyToCents(amount) ?? 0) / 100,
    date,
  }));
  // A missing part is left out altogether, since a member set to undefined would overwrite the
  // caller's own when spread over it.
  return {
    ok: true,
    data: {
      records: records.data,
      budgetDrafts,
      ...(experiment && { experiment: experiment.data }),
      ...(observations && { observations: observations.data }),
    },
  };
}

function checkEach<Entry extends { readonly id: string }>(
  list: unknown,
  most: number,
  check: (entry: unknown) => Checked<Entry>,
  within: 'record' | 'observation',
): Checked<readonly Entry[]> {
  if (!Array.isArray(list) || list.length > most) return refuse(within === 'record' ? 'records' : 'observationLimit');
  const entries = new Map<string, Entry>();
  for (const one of list) {
    const checked = check(one);
    // Tells in which kind of entry the faults lie; a repeated id below is a fault of the list and
    // goes without.
    if (!checked.ok) return { ...checked, within };
    if (entries.has(checked.data.id)) return refuse('duplicate');
    entries.set(checked.data.id, checked.data);
  }
  return { ok: true, data: [...entries.values()] };
}
