/*
 * Turns the unknown replies of the backend's procedures into typed records about eligibility,
 * standing, applications, reviews and the right to go live. Each reader first passes the reply
 * through readFields, which settles on one record with camel-case names, and gives undefined if
 * the few fields it can't do without are missing. Other fields fall back to null, zero, empty text
 * or a fixed boolean, so one odd field doesn't cost the whole record. Reviews build on the reader
 * for applications, and the lists apply the single readers row by row. Nothing is kept between
 * calls.
 */
import { firstRow } from '#core/backend/firstRow.ts';
import { isRecord } from '#core/values/isRecord.ts';

/** How far somebody is on one of the two ways into the program. */
export interface PathProgress {
  readonly reached: number;
  readonly required: number;
  /**
   * May be true while reached is below required, because the backend can name the path as met by
   * itself.
   */
  readonly isMet: boolean;
}

export interface PublisherEligibility {
  /** Whether the person may apply now. The backend decides, whatever the numbers say. */
  readonly eligible: boolean;
  readonly followers: PathProgress;
  readonly members: PathProgress;
  /** The person's largest community, whose members count. */
  readonly communityName: string | null;
  readonly hasLiveBan: boolean;
  /**
   * True unless the reply says false outright, so a reply that leaves it out doesn't count as a
   * closed account.
   */
  readonly isAccountActive: boolean;
  readonly evaluatedAt: string | null;
}

/**
 * The words that ctaState is matched against, letter for letter. The type below is drawn from this
 * list, so a word added here is both accepted and typed.
 */
const standings = [
  'threshold_not_met',
  'eligible_not_applied',
  'draft',
  'submitted',
  'under_review',
  'additional_information_required',
  'rejected',
  'suspended',
  'revoked',
  'approved_active',
] as const;
type PublisherStanding = (typeof standings)[number];

export interface PublisherProgramState {
  readonly canBroadcast: boolean;
  /** Whoever is banned from going live is so whatever else is said of them. */
  readonly hasLiveBan: boolean;
  /** Nothing for a word that this version doesn't know. */
  readonly standing: PublisherStanding | null;
  readonly badgeType: string | null;
  readonly accountKind: string | null;
  readonly profileStatus: string | null;
  /** What was written to go with the latest decision. */
  readonly reason: string | null;
}

export interface PublisherApplication {
  readonly id: string;
  readonly applicationType: 'creator' | 'publisher';
  readonly displayPublisherName: string;
  readonly shortBio: string;
  readonly companyName: string | null;
  /**
   * Any text that isn't blank. It isn't held against the list of standings, so a word unknown here
   * still comes through.
   */
  readonly status: string;
  readonly submittedAt: string | null;
}

/** An application as those see it who decide. */
export interface ReviewedApplication extends PublisherApplication {
  readonly userId: string | null;
  /** What the applicant has been answered last. */
  readonly reason: string | null;
  /** What those who decide have told each other. */
  readonly notes: string | null;
  readonly followers: number | null;
  /** Of the applicant's largest community. */
  readonly members: number | null;
}

/**
 * Only allowed must be in the reply. The others are false unless the reply says true, so a missing
 * hasLiveBan reads as no ban and a missing badge as none.
 */
export interface LiveStartPermission {
  readonly allowed: boolean;
  readonly accountActive: boolean;
  readonly hasActiveBadge: boolean;
  readonly hasLiveBan: boolean;
  readonly hasApprovedApplication: boolean;
  readonly profileActive: boolean;
}

type Fields = Readonly<Record<string, unknown>>;

/** Procedures name the fields in their own way or like the columns of a table, and some answer a row in a list. */
function readFields(reply: unknown): Fields | undefined {
  const record = firstRow(reply);
  if (!isRecord(record)) return undefined;
  // Turns active_follower_count into activeFollowerCount and leaves names alone that are written
  // so already. Only the outermost names change, which is why nested records such as profile go
  // through readFields again.
  const toField = (name: string) => name.replaceAll(/_([a-z])/g, (_, letter: string) => letter.toUpperCase());
  return Object.fromEntries(Object.entries(record).map(([name, value]) => [toField(name), value]));
}

/**
 * Gives the text without the spaces around it: ' Ben ' becomes 'Ben', while '   ' and anything
 * that isn't text become null.
 */
const toText = (value: unknown): string | null => (typeof value === 'string' && value.trim()) || null;
/**
 * Whole and never negative: 3.9 gives 3, while -2, NaN and the text '12' give 0.
 */
const toCount = (value: unknown): number => (typeof value === 'number' && value > 0 ? Math.trunc(value) : 0);
/** Where nobody has counted there isn't none. */
const toKnownCount = (value: unknown): number | null => (typeof value === 'number' ? toCount(value) : null);

export function readEligibility(reply: unknown): PublisherEligibility | undefined {
  const fields = readFields(reply);
  // Without a clear yes or no there is no record at all, since the numbers alone must not decide
  // whether somebody may apply.
  if (typeof fields?.eligible !== 'boolean') return undefined;
  const paths: readonly unknown[] = Array.isArray(fields.eligibilityPaths) ? fields.eligibilityPaths : [];
  const measure = (path: string, reachedCount: unknown, requiredCount: unknown): PathProgress => {
    const [reached, required] = [toCount(reachedCount), toCount(requiredCount)];
    // The backend's word or the numbers will do. With 2 reached of 2 required the path is met;
    // with 1 of 2 it is met only if eligibilityPaths names it.
    return { reached, required, isMet: paths.includes(path) || reached >= required };
  };
  const { activeFollowerCount, requiredFollowerCount, requiredCommunityMemberCount } = fields;
  const memberCount = fields.largestOwnedCommunityActiveMemberCount;
  return {
    eligible: fields.eligible,
    followers: measure('follower_threshold', activeFollowerCount, requiredFollowerCount),
    members: measure('community_founder_threshold', memberCount, requiredCommunityMemberCount),
    communityName: toText(fields.largestOwnedCommunityName),
    hasLiveBan: fields.hasActiveLiveBan === true,
    isAccountActive: fields.accountActive !== false,
    evaluatedAt: toText(fields.evaluatedAt),
  };
}

/**
 * Needs canBroadcast as a real boolean. Badge, profile and eligibility are records inside the
 * reply and may be absent, which leaves their fields null and the ban false. A restriction's
 * reason goes before that of a decision.
 */
export function readProgramState(reply: unknown): PublisherProgramState | undefined {
  const fields = readFields(reply);
  if (typeof fields?.canBroadcast !== 'boolean') return undefined;
  const { canBroadcast, restrictionReason, decisionReason } = fields;
  const [badge, profile] = [readFields(fields.activeBadge), readFields(fields.profile)];
  return {
    canBroadcast,
    hasLiveBan: readFields(fields.eligibility)?.hasActiveLiveBan === true,
    standing: findStanding(fields, badge, profile),
    badgeType: toText(badge?.badgeType),
    accountKind: toText(profile?.accountKind),
    profileStatus: toText(profile?.status),
    reason: toText(restrictionReason) ?? toText(decisionReason),
  };
}

/**
 * Tries three sources in turn: the backend's own word, then the rights somebody holds, then their
 * eligibility. Null means that none of them settled it.
 */
function findStanding(fields: Fields, badge?: Fields, profile?: Fields): PublisherStanding | null {
  const { ctaState: named, canBroadcast } = fields;
  // A word that is given ends the search even if it is unknown: 'dreaming' gives null, also for
  // somebody who may broadcast, instead of a guess from the other fields.
  if (named !== undefined && named !== null) return standings.find(standing => standing === named) ?? null;
  // All three must agree, so an active badge on a profile that isn't active doesn't make a member.
  if (canBroadcast && profile?.status === 'active' && badge?.status === 'active') return 'approved_active';
  const isEligible = readFields(fields.eligibility)?.eligible;
  if (typeof isEligible !== 'boolean') return null;
  return isEligible ? 'eligible_not_applied' : 'threshold_not_met';
}

export function readApplication(reply: unknown): PublisherApplication | undefined {
  const fields = readFields(reply);
  const [id, status] = [toText(fields?.id), toText(fields?.status)];
  // Without an id nobody could refer to the application, and without a status nobody could tell
  // where it stands. Blank text counts as missing here, because toText makes it null.
  if (!id || !status) return undefined;
  return {
    id,
    status,
    applicationType: fields?.applicationType === 'publisher' ? 'publisher' : 'creator',
    displayPublisherName: toText(fields?.displayPublisherName) ?? '',
    shortBio: toText(fields?.shortBio) ?? '',
    companyName: toText(fields?.companyName),
    submittedAt: toText(fields?.submittedAt),
  };
}

/**
 * Rows that can't be read are left out and the rest stay in their order. A reply that isn't a list
 * gives undefined, which keeps it apart from an empty list, where there are no applications.
 */
export const readApplications = (reply: unknown): readonly PublisherApplication[] | undefined =>
  Array.isArray(reply) ? reply.flatMap(row => readApplication(row) ?? []) : undefined;

export function readReview(reply: unknown): ReviewedApplication | undefined {
  // Decides whether there is a review at all: if the application can't be read, the result is
  // undefined whatever else the row holds.
  const application = readApplication(reply);
  const fields = readFields(reply);
  return (
    application && {
      ...application,
      userId: toText(fields?.userId),
      reason: toText(fields?.decisionReason),
      notes: toText(fields?.internalNotes),
      followers: toKnownCount(fields?.activeFollowerCount),
      members: toKnownCount(fields?.largestOwnedCommunityActiveMemberCount),
    }
  );
}

export const readReviews = (reply: unknown): readonly ReviewedApplication[] | undefined =>
  Array.isArray(reply) ? reply.flatMap(row => readReview(row) ?? []) : undefined;

export function readStartPermission(reply: unknown): LiveStartPermission | undefined {
  const fields = readFields(reply);
  if (typeof fields?.allowed !== 'boolean') return undefined;
  const { accountActive, hasActiveBadge, hasLiveBan, hasApprovedApplication, profileActive } = fields;
  return {
    allowed: fields.allowed,
    accountActive: accountActive === true,
    hasActiveBadge: hasActiveBadge === true,
    hasLiveBan: hasLiveBan === true,
    hasApprovedApplication: hasApprovedApplication === true,
    profileActive: profileActive === true,
  };
}
