/*
 * Proposes a calendar of fourteen days in a row and checks one that arrives as unknown input. The
 * check hands each day to faultOfDay together with the days already accepted, and copies what
 * passes with trimmed texts. It stops at the first fault, so a caller learns of one at a time.
 */
import { isOneOf } from '#contract/exchanges/reader.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { storedPlanningTexts } from '#i18n/locales/planningResources.ts';
import { type Checked, type Fault, hasOnly, refuse } from './checked.ts';
import { addDays, isPlannedDay } from './days.ts';
import { faultOfText, isId, isNobody } from './textRules.ts';
import { type Format, formats, pending, STATUS_VALUES, type Status, unassigned } from './vocabulary.ts';

/**
 * A key added here becomes a member of ExperimentDay, an allowed name and a checked text, but
 * validateExperiment copies its texts by name and needs it too.
 */
const limits = { title: 180, hypothesis: 2000, owner: 120, nextStep: 1000, evidence: 5000 };
type Texts = Readonly<Record<keyof typeof limits, string>>;

/** What might be published on a day, and what that might show. */
export interface ExperimentDay extends Texts {
  readonly id: string;
  readonly date: string;
  readonly format: Format;
  readonly status: Status;
}

const firstDay = '2026-11-14';
const length = 14;
const [post, story, reel] = formats;
/**
 * The proposal is as long as this list while the check asks for the length above, so the two must
 * change together.
 */
const proposedFormats = [post, story, reel, story, post, story, post, reel, story, post, story, reel, post, post];

/** Two weeks of proposals. Nothing when they would lie beyond the years for which somebody may plan. */
export function defaultExperiment(start = firstDay): readonly ExperimentDay[] | undefined {
  // The last day lies 13 days on: a start of 2199-12-18 ends on 2199-12-31, and one day later
  // gives nothing. The start is checked first because addDays throws on text that is no date.
  if (!isPlannedDay(start) || !isPlannedDay(addDays(start, length - 1))) return undefined;
  return proposedFormats.map((format, at) => {
    const number = `${at + 1}`.padStart(2, '0') as '01';
    return {
      id: `EXP-${number}`,
      date: addDays(start, at),
      format,
      status: pending,
      title: storedPlanningTexts[`seed.day${number}`],
      hypothesis: storedPlanningTexts[`seed.why${number}`],
      owner: unassigned,
      nextStep: storedPlanningTexts['seed.dayNext'],
      evidence: '',
    };
  });
}

export function validateExperiment(days: unknown): Checked<readonly ExperimentDay[]> {
  if (!Array.isArray(days) || days.length !== length) return refuse('calendar');
  const checked: ExperimentDay[] = [];
  for (const day of days) {
    const fault = faultOfDay(day, checked);
    if (fault) return refuse(fault);
    const { id, date, format, status, title, hypothesis, owner, nextStep, evidence } = day as ExperimentDay;
    const texts = { title, hypothesis, owner, nextStep, evidence };
    const trimmed = Object.entries(texts).map(([name, text]) => [name, text.trim()]);
    checked.push({ id, date, format, status, ...(Object.fromEntries(trimmed) as Texts) });
  }
  return { ok: true, data: checked };
}

function faultOfDay(day: unknown, before: readonly ExperimentDay[]): Fault | undefined {
  if (!isRecord(day) || !hasOnly(day, ['id', 'date', 'format', 'status', ...Object.keys(limits)])) return 'entry';
  if (!isId(day.id)) return 'id';
  if (before.some(({ id }) => id === day.id)) return 'duplicate';
  const [first] = before;
  // The first day may be any planned one, and the others follow it without a gap: after three days
  // from 2026-11-14 the fourth must be 2026-11-17.
  if (!isPlannedDay(day.date) || (first && day.date !== addDays(first.date, before.length))) return 'calendar';
  if (!isOneOf(...formats)(day.format) || !isOneOf(...STATUS_VALUES)(day.status)) return 'choice';
  for (const [name, limit] of Object.entries(limits)) {
    const text = day[name];
    // Evidence alone may be blank, and a day with PASS needs it after all.
    if (typeof text !== 'string' || (!text.trim() && name !== 'evidence')) return 'text';
    const fault = faultOfText(text.trim(), limit);
    if (fault) return fault;
  }
  if (day.status !== 'PASS') return undefined;
  if (isNobody(String(day.owner).trim())) return 'passOwner';
  return String(day.evidence).trim() ? undefined : 'passEvidence';
}
