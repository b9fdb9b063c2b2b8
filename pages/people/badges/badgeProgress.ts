import { createProcedureCalls } from '#core/backend/createProcedureCalls.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const many = Number.MAX_SAFE_INTEGER;

/**
 * What may be counted, with the least and the most there can be. Which rule wants how much is for the backend to say.
 */
const REWARD_PROGRESS_METRICS = {
  replies: [0, many],
  retained: [0, many],
  events: [0, many],
  streak: [0, many],
  confirmed: [0, many],
  accuracy: [0, 100],
  selection: [0, 1],
  rank: [1, many],
} as const;
type BadgeMetric = keyof typeof REWARD_PROGRESS_METRICS;

export interface RewardProgressItem {
  readonly rule: string;
  readonly metric: BadgeMetric;
  /** During which it is counted, as the backend writes it. */
  readonly period: string;
  /** "pending" until the service has looked at what was counted. */
  readonly status: string;
  readonly current: number;
  readonly target: number;
}

const isMetric = (word: unknown): word is BadgeMetric =>
  typeof word === 'string' && Object.hasOwn(REWARD_PROGRESS_METRICS, word);
const isWithin = (value: unknown, least: number, most: number): value is number =>
  typeof value === 'number' && value >= least && value <= most;

function readItem(item: unknown): RewardProgressItem | undefined {
  if (!isRecord(item) || !isMetric(item.metric)) return undefined;
  const { rule, metric, period, status, current, target } = item;
  const [least, most] = REWARD_PROGRESS_METRICS[metric];
  if (!isWithin(current, least, most) || !isWithin(target, 1, many)) return undefined;
  if (metric !== 'accuracy' && !Number.isInteger(current)) return undefined;
  if (typeof rule !== 'string' || (metric === 'streak' && !rule.endsWith(`_${target}`))) return undefined;
  if (typeof period !== 'string' || typeof status !== 'string' || !/^[a-z][a-z_]{0,31}$/.test(status)) return undefined;
  return { rule, metric, period, status, current, target };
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
