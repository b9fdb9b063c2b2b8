import { isRecord } from '#core/values/isRecord.ts';
import { type Checked, hasOnly, refuse } from './checked.ts';
import { isDay } from './days.ts';
import { looksSecret } from './textRules.ts';

/** Money that somebody would like to spend. */
export interface BudgetDraft {
  /** The campaign or the time that it is for. */
  readonly name: string;
  /** In lira, as it was written. */
  readonly amount: string | number;
  readonly date?: string;
}

/** In kuruş, a hundred of which are a lira. */
const BUDGET_CENTS = 20_000_000;
const MAX_BUDGET_DRAFTS = 100;

/** An amount in lira as whole kuruş; nothing when it is none. */
export function moneyToCents(amount: unknown): number | undefined {
  if (typeof amount !== 'string' && typeof amount !== 'number') return undefined;
  const [, lira, rest = ''] = /^(\d{1,12})(?:[.,](\d{1,2}))?$/.exec(String(amount).trim()) ?? [];
  return lira === undefined ? undefined : Number(lira) * 100 + Number(rest.padEnd(2, '0'));
}

/** What creators get of an amount, and what the platform keeps. What can't be divided is theirs. */
export function splitRevenue(amount: string): { publisher: number; platform: number } | undefined {
  const total = moneyToCents(amount);
  if (total === undefined) return undefined;
  const platform = Math.floor((total * 30) / 100);
  return { platform, publisher: total - platform };
}

/** Sums the drafts and tells what is left, both in kuruş. */
export function sumBudget(drafts: readonly BudgetDraft[]): { total: number; remaining: number } {
  const total = drafts.reduce((sum, { amount }) => sum + (moneyToCents(amount) ?? 0), 0);
  return { total, remaining: BUDGET_CENTS - total };
}

export function validateBudget(drafts: unknown): Checked<readonly BudgetDraft[]> {
  if (!Array.isArray(drafts) || drafts.length > MAX_BUDGET_DRAFTS) return refuse('budgetList');
  for (const draft of drafts) {
    if (!isRecord(draft) || !hasOnly(draft, ['name', 'amount', 'date'])) return refuse('entry');
    const { name, amount, date = '' } = draft;
    if (typeof name !== 'string' || !name.trim() || name.length > 180) return refuse('budgetName');
    if (looksSecret(name)) return refuse('secret');
    if (!moneyToCents(amount)) return refuse('amount');
    if (date !== '' && !isDay(date)) return refuse('date');
  }
  return sumBudget(drafts).remaining < 0 ? refuse('budgetLimit') : { ok: true, data: drafts };
}
