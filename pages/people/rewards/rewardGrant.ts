import { isRecord } from '#core/values/isRecord.ts';

/** Says that somebody has won something, or lost it again. */
export interface RewardGrant {
  readonly id: string;
  /** What it is for, such as `league_place_1`. */
  readonly rule: string;
  /** Mostly a year and a month, as in "2026-03". */
  readonly period: string;
  readonly awardedAt: string;
  /** The badge that came with it, which the person may pin to their profile. */
  readonly badgeId?: string;
  readonly status: 'granted' | 'revoked';
  readonly prestige: boolean;
  readonly effects: {
    readonly badgeKey: string;
    readonly plan?: string;
    readonly planMonths?: number;
    readonly featuredDays?: number;
    readonly prestigeCount?: number;
  };
}

export interface RewardPreferences {
  readonly email: boolean;
  readonly system: boolean;
  readonly celebration: boolean;
}

export interface RewardNotificationState {
  /** Not celebrated yet. */
  readonly pending: readonly RewardGrant[];
  /** The one that was asked for. */
  readonly selected: RewardGrant | null;
  readonly preferences: RewardPreferences;
}

const isText = (value: unknown): value is string => typeof value === 'string';

function parseRewardGrant(value: unknown): RewardGrant | null {
  if (!isRecord(value) || !isRecord(value.effects)) return null;
  const { id, rule, period, awardedAt, badgeId, status, prestige } = value;
  const { badgeKey, plan, planMonths, featuredDays, prestigeCount } = value.effects;
  if (!isText(id) || !isText(rule) || !isText(period) || !isText(awardedAt) || !isText(badgeKey)) return null;
  if (status !== 'granted' && status !== 'revoked') return null;
  return {
    id,
    rule,
    period,
    awardedAt,
    status,
    ...(isText(badgeId) && { badgeId }),
    prestige: prestige === true,
    effects: {
      badgeKey,
      ...(isText(plan) && { plan }),
      ...(typeof planMonths === 'number' && { planMonths }),
      ...(typeof featuredDays === 'number' && { featuredDays }),
      ...(typeof prestigeCount === 'number' && { prestigeCount }),
    },
  };
}

export const parseRewardGrants = (value: unknown): RewardGrant[] =>
  Array.isArray(value) ? value.map(parseRewardGrant).filter(grant => grant !== null) : [];

/** Null for an answer that says nothing. What nobody has switched off is on. */
export function parseRewardNotifications(value: unknown): RewardNotificationState | null {
  if (!isRecord(value) || value.ok !== true || !isRecord(value.preferences)) return null;
  const { email, system, celebration } = value.preferences;
  return {
    pending: parseRewardGrants(value.pending),
    selected: parseRewardGrant(value.selected),
    preferences: { email: email !== false, system: system !== false, celebration: celebration !== false },
  };
}
