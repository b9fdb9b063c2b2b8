import { isOneOf } from '#contract/exchanges/reader.ts';
import { isRecord } from '#core/values/isRecord.ts';

const families = [
  'plan',
  'honor',
  'founding',
  'league_monthly',
  'league_prestige',
  'value',
  'channel_subscription',
] as const;
const styles = ['p-teal', 'p-tealD', 'p-honor', 'p-navy', 'p-line'] as const;

/** By language; Turkish is always there. */
export type BadgeTexts = Readonly<Record<string, string>> & { readonly tr: string };

export interface BadgeCatalogEntry {
  readonly badge_code: string;
  readonly family: (typeof families)[number];
  readonly style: (typeof styles)[number];
  readonly icon: string;
  readonly rank_or_tier: number | null;
  /** Nobody can buy one. */
  readonly sold: false;
  readonly name_i18n: BadgeTexts;
  readonly description_i18n: BadgeTexts;
  readonly earn_i18n: BadgeTexts;
}

export interface ProfileBadge {
  readonly id: string;
  readonly awardedAt: string | null;
  readonly periodKey: string | null;
  readonly prestigeCount: number;
  readonly visible: boolean;
  readonly pinnable: boolean;
  readonly catalog: BadgeCatalogEntry;
}

export interface ProfileBadgeSet {
  /** It belongs to the signed-in person, who may then change it. */
  readonly own: boolean;
  readonly showBadges: boolean;
  readonly revision: number | null;
  readonly badges: readonly ProfileBadge[];
  /** What stands beside the name. */
  readonly showcase: readonly ProfileBadge[];
  /** What the owner can still earn. */
  readonly available: readonly BadgeCatalogEntry[];
}

/** As many stand beside a name. */
export const mostPinned = 3;

const badgeId = /^([\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}|plan_plus|plan_pro|honorary)$/i;
const isTextOrNull = (value: unknown) => value === null || typeof value === 'string';
const isWholeBetween = (value: unknown, least: number, most: number) =>
  Number.isSafeInteger(value) && Number(value) >= least && Number(value) <= most;

const isTexts = (value: unknown): value is BadgeTexts =>
  isRecord(value) && typeof value.tr === 'string' && Object.values(value).every(text => typeof text === 'string');

const isKind = (value: unknown): value is BadgeCatalogEntry =>
  isRecord(value) &&
  /^[a-z][a-z\d_]{2,63}$/.test(String(value.badge_code)) &&
  isOneOf(...families)(value.family) &&
  isOneOf(...styles)(value.style) &&
  typeof value.icon === 'string' &&
  (value.rank_or_tier === null || Number.isInteger(value.rank_or_tier)) &&
  value.sold === false &&
  [value.name_i18n, value.description_i18n, value.earn_i18n].every(isTexts);

const isBadge = (value: unknown): value is ProfileBadge =>
  isRecord(value) &&
  typeof value.id === 'string' &&
  badgeId.test(value.id) &&
  isTextOrNull(value.awardedAt) &&
  isTextOrNull(value.periodKey) &&
  isWholeBetween(value.prestigeCount, 1, 120) &&
  typeof value.visible === 'boolean' &&
  typeof value.pinnable === 'boolean' &&
  isKind(value.catalog);

/** A badge that can't be read, as one of a newer kind, is left out. The others stay. */
export function readBadgeSet(reply: unknown): ProfileBadgeSet | undefined {
  if (!isRecord(reply)) return undefined;
  const { own, showBadges, revision, badges, showcase, available } = reply;
  if (typeof own !== 'boolean' || typeof showBadges !== 'boolean') return undefined;
  if (own && !isWholeBetween(revision, 0, Number.MAX_SAFE_INTEGER)) return undefined;
  if (!Array.isArray(badges) || !Array.isArray(showcase) || !Array.isArray(available)) return undefined;
  if (showcase.length > mostPinned) return undefined;
  return {
    own,
    showBadges,
    revision: typeof revision === 'number' ? revision : null,
    badges: badges.filter(isBadge),
    showcase: showcase.filter(isBadge),
    available: available.filter(isKind),
  };
}
