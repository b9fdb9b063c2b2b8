import { createProcedureCalls } from '#core/backend/createProcedureCalls.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** What may count towards which rule, and how much it takes. */
const REWARD_PROGRESS_METRICS = {
  replies: { rules: ['first_answers'], targets: [5], unit: 'people' },
  retained: { rules: ['first_answers'], targets: [5], unit: 'people' },
  events: { rules: ['good_host'], targets: [5], unit: 'events' },
  streak: { rules: ['on_air_6', 'on_air_12'], targets: [6, 12], unit: 'months' },
  confirmed: { rules: ['trusted_reporter'], targets: [10], unit: 'reports' },
  accuracy: { rules: ['trusted_reporter'], targets: [90], unit: 'percent' },
  selection: { rules: ['helpful'], targets: [1], unit: 'selections' },
  rank: { rules: ['support_league'], targets: [5], unit: 'place' },
} as const;
type BadgeMetric = keyof typeof REWARD_PROGRESS_METRICS;

export interface RewardProgressItem {
  readonly rule: string;
  readonly metric: BadgeMetric;
  /** A month, or "total". */
  readonly period: string;
  /** "pending" until the service has looked at what was counted. */
  readonly status: string;
  readonly current: number;
  readonly target: number;
}

const isMetric = (word: unknown): word is BadgeMetric =>
  typeof word === 'string' && Object.hasOwn(REWARD_PROGRESS_METRICS, word);
const isOneOf = (known: readonly unknown[], value: unknown) => known.includes(value);

function fits(metric: BadgeMetric, current: number, isStreakOfTarget: boolean): boolean {
  if (metric === 'accuracy') return current <= 100;
  const least = metric === 'rank' ? 1 : 0;
  const most = metric === 'selection' ? 1 : Number.MAX_SAFE_INTEGER;
  return Number.isInteger(current) && current >= least && current <= most && (metric !== 'streak' || isStreakOfTarget);
}

function readItem(item: unknown): RewardProgressItem | undefined {
  if (!isRecord(item) || !isMetric(item.metric)) return undefined;
  const { rule, metric, period, status, current, target } = item;
  const known = REWARD_PROGRESS_METRICS[metric];
  if (!isOneOf(known.rules, rule) || !isOneOf(known.targets, target) || item.unit !== known.unit) return undefined;
  if (typeof current !== 'number' || !(current >= 0 && current <= Number.MAX_SAFE_INTEGER)) return undefined;
  if (!fits(metric, current, String(rule).endsWith(`_${target}`))) return undefined;
  if (typeof period !== 'string' || !/^(total|\d{4}-(0[1-9]|1[0-2]))$/.test(period)) return undefined;
  if (typeof status !== 'string' || !/^[a-z][a-z_]{0,31}$/.test(status)) return undefined;
  return { rule: String(rule), metric, period, status, current, target: Number(target) };
}

/** One item that can't be right makes all of them untrustworthy. */
export function parseRewardProgress({ items }: { readonly items?: unknown }): RewardProgressItem[] | undefined {
  if (!Array.isArray(items)) return undefined;
  const read = items.flatMap(item => readItem(item) ?? []);
  const isWhole = read.length === items.length && new Set(read.map(({ metric }) => metric)).size === read.length;
  return isWhole ? read : undefined;
}

/** The badge that a rule leads to. */
export const badgeOfRule = (rule: string): string => (rule === 'on_air_6' ? 'six_months_on_air' : rule);

/** What the person has come furthest with. */
export const findNextGoal = (progress: readonly RewardProgressItem[]): RewardProgressItem | undefined =>
  progress
    .filter(({ metric, status }) => metric !== 'rank' && status !== 'pending')
    .toSorted((one, other) => other.current / other.target - one.current / one.target)[0];

const unavailable = failure('BADGE_PROGRESS_UNAVAILABLE', 'The progress towards badges could not be read.');

const createBadgeProgressService = (backend: Pick<ServiceBackend, 'getClient'>) => {
  const call = createProcedureCalls(backend, unavailable);
  return {
    /** How far the signed-in person is on the way to their next badges. */
    read: (): Promise<ServiceResult<RewardProgressItem[]>> =>
      call('read_my_reward_progress_v1', {}, parseRewardProgress),
  };
};

export const badgeProgressService = createBadgeProgressService(serviceBackend);
