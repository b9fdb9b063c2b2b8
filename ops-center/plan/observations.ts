/*
 * Checks one measurement for a period and returns it rebuilt with trimmed texts, or the first
 * fault it meets. Simple members come first, then the texts, and last the rules that join several
 * members, which count on all of them being well formed. Plan files run it on each of their
 * observations.
 */
import { isOneOf } from '#contract/exchanges/reader.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type Checked, hasOnly, refuse } from './checked.ts';
import { isPlannedDay } from './days.ts';
import { faultOfText, isId, isNobody } from './textRules.ts';
import {
  type GrowthStage,
  growthStages,
  STATUS_VALUES,
  type Status,
  type ValueKind,
  valueKinds,
} from './vocabulary.ts';

const limits = { source: 300, evidence: 5000, owner: 120 };
type Texts = Readonly<Record<keyof typeof limits, string>>;

/** One number for a whole period, as somebody read it elsewhere. Never one for a person. */
export interface AggregateObservation extends Texts {
  readonly id: string;
  readonly stage: GrowthStage;
  readonly value: number;
  readonly kind: ValueKind;
  readonly periodStart: string;
  readonly periodEnd: string;
  readonly status: Status;
  readonly scope: 'aggregate';
}

export const mostObservations = 100;

/** What happens on people's own computers. Social networks can't know it. */
const beyondNetworks: readonly GrowthStage[] = ['download_verified', 'desktop_first_open', 'registration'];
const networks = /metricool|instagram|\bmeta\b/i;

/**
 * Any other member refuses the whole entry, so a new one has to be listed here; texts come in
 * through their limits.
 */
const names = ['id', 'stage', 'value', 'kind', 'periodStart', 'periodEnd', 'status', 'scope', ...Object.keys(limits)];

export function evaluateObservation(input: unknown): Checked<AggregateObservation> {
  if (!isRecord(input) || !hasOnly(input, names)) return refuse('entry');
  const { id, stage, value, kind, periodStart, periodEnd, status, scope } = input;
  if (!isId(id)) return refuse('id');
  if (!isOneOf(...growthStages)(stage) || scope !== 'aggregate') return refuse('choice');
  // Asked in the positive and then negated because NaN fails every comparison. Zero passes, and so
  // do fractions.
  if (typeof value !== 'number' || !(value >= 0 && value <= Number.MAX_SAFE_INTEGER)) return refuse('value');
  if (!isOneOf(...valueKinds)(kind) || !isOneOf(...STATUS_VALUES)(status)) return refuse('choice');
  // Days written as YYYY-MM-DD sort as text in the order of time. A period may be a single day.
  if (!isPlannedDay(periodStart) || !isPlannedDay(periodEnd) || periodEnd < periodStart) return refuse('period');
  const texts: Record<string, string> = {};
  for (const [name, limit] of Object.entries(limits)) {
    const text = input[name];
    if (typeof text !== 'string' || (!text.trim() && name !== 'evidence')) return refuse('text');
    texts[name] = text.trim();
    const fault = faultOfText(text.trim(), limit);
    if (fault) return refuse(fault);
  }
  const { source = '', evidence, owner = '' } = texts;
  // Either claim needs evidence and a named owner, even a verified number that is still in REVIEW.
  if (kind === 'verified' || status === 'PASS') {
    if (!evidence) return refuse('passEvidence');
    if (isNobody(owner)) return refuse('passOwner');
  }
  if (status === 'PASS' && kind !== 'verified') return refuse('passValue');
  // A registration reported from "Meta Business Suite" passes, but not a verified one; a verified
  // reach from there does.
  if (kind === 'verified' && beyondNetworks.includes(stage) && networks.test(source)) return refuse('provider');
  const whole = { id, stage, value, kind, periodStart, periodEnd, status, scope };
  return { ok: true, data: { ...whole, ...(texts as Texts) } as AggregateObservation };
}
