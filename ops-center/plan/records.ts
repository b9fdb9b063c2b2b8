/*
 * Checks one record and returns it with trimmed texts and its gaps filled, or with all the faults
 * found. After the test for unknown members nothing ends the check early: the texts are measured
 * first, then a table of rules is gone through, and both add to one set. So a form can show
 * everything at once, and a fault that occurs twice is named once.
 */
import { isOneOf } from '#contract/exchanges/reader.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type Checked, type Fault, hasOnly, refuse } from './checked.ts';
import { isDay, isMoment } from './days.ts';
import { isId, isNobody, looksSecret } from './textRules.ts';
import { type Program, programs, STATUS_VALUES, type Stage, type Status, stages } from './vocabulary.ts';

/** The longest text of each field, in the order in which they are checked. */
const LIMITS = {
  title: 180,
  owner: 120,
  nextStep: 1000,
  missing: 3000,
  unverifiedMetrics: 3000,
  decision: 3000,
  evidence: 5000,
  aiNote: 6000,
  notes: 6000,
};
type Texts = Readonly<Record<keyof typeof LIMITS, string>>;

export const priorities = ['normal', 'high'] as const;

/** One piece of work for a program. Its state approves nothing beyond the plan. */
export interface PlanRecord extends Texts {
  readonly id: string;
  readonly program: Program | 'all';
  readonly stage: Stage;
  readonly status: Status;
  /** Empty without one. */
  readonly dueDate: string;
  readonly priority: (typeof priorities)[number];
  readonly updatedAt: string;
}

const RECORD_FIELDS = ['id', 'program', 'stage', 'status', 'dueDate', 'priority', 'updatedAt', ...Object.keys(LIMITS)];

/** Tells everything that is wrong at once. */
export function validateRecord(input: unknown): Checked<PlanRecord> {
  if (!isRecord(input) || !hasOnly(input, RECORD_FIELDS)) return refuse('entry');
  const faults = new Set<Fault>();
  const texts: Record<string, string> = {};
  for (const [name, limit] of Object.entries(LIMITS)) {
    // Null and a missing member both count as empty. A title of 5 is wrong twice, as text and as a
    // missing title, because it is read on as empty.
    const value = input[name] ?? '';
    const text = typeof value === 'string' ? value.trim() : '';
    if (typeof value !== 'string') faults.add('text');
    if (text.length > limit) faults.add('textLength');
    if (looksSecret(text)) faults.add('secret');
    texts[name] = text;
  }
  const { id, program, stage, status } = input;
  // These defaults replace only what is missing: a dueDate of null is refused as a date. A record
  // without a time gets that of this check.
  const { priority = 'normal', dueDate = '', updatedAt = new Date().toISOString() } = input;
  const { title, owner = '', nextStep, evidence } = texts;
  // True means that the rule is kept. PASS asks for evidence and for an owner who is somebody, and
  // both can fail together.
  const rules: [isKept: boolean, fault: Fault][] = [
    [isId(id), 'id'],
    [Boolean(title), 'title'],
    [Boolean(owner), 'owner'],
    [Boolean(nextStep), 'nextStep'],
    [isOneOf('all', ...programs)(program) && isOneOf(...stages)(stage) && isOneOf(...STATUS_VALUES)(status), 'choice'],
    [isOneOf(...priorities)(priority), 'choice'],
    [dueDate === '' || isDay(dueDate), 'date'],
    [isMoment(updatedAt), 'time'],
    [status !== 'PASS' || Boolean(evidence), 'passEvidence'],
    [status !== 'PASS' || !isNobody(owner), 'passOwner'],
  ];
  for (const [isKept, fault] of rules) if (!isKept) faults.add(fault);
  if (faults.size) return refuse(...faults);
  // Plan files hold the members in this order.
  const record = { id, title, program, stage, status, ...texts, dueDate, priority, updatedAt };
  // The cast rests on the rules above, which have looked at each member that isn't a text.
  return { ok: true, data: record as PlanRecord };
}
