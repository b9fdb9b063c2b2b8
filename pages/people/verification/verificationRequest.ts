import { isRecord } from '#core/values/isRecord.ts';

export type VerificationTarget = { kind: 'profile' } | { kind: 'community'; id: string };

const statuses = ['pending', 'approved', 'rejected', 'revoked'] as const;
export type VerificationStatus = (typeof statuses)[number];

/** Somebody asks the service to vouch for who they are, or for whom their community speaks. */
export interface VerificationRequest {
  readonly id: string;
  readonly targetType: 'profile' | 'community';
  readonly targetId: string;
  readonly targetName: string;
  /** What the mark would say: "verified_user", "creator_verified" or "official_community". */
  readonly type: string;
  readonly status: VerificationStatus;
  readonly category: VerificationCategory;
  readonly reason: string | undefined;
  readonly officialLinks: readonly string[];
  readonly supportingText: string | undefined;
  readonly requestedAt: string;
  readonly reviewedAt: string | undefined;
  readonly decisionReason: string | undefined;
}

export interface VerificationRequestInput {
  readonly category: VerificationCategory;
  readonly reason: string;
  readonly officialLinks: readonly string[];
  readonly supportingText: string;
}

/** The first one is the usual. */
export const verificationCategories = {
  profile: ['individual', 'creator', 'organization', 'other'],
  community: ['community', 'organization', 'creator', 'other'],
} as const;
export type VerificationCategory = (typeof verificationCategories)[keyof typeof verificationCategories][number];

const toText = (value: unknown): string | undefined => (typeof value === 'string' && value ? value : undefined);

export function parseVerificationRequest(value: unknown): VerificationRequest | null {
  if (!isRecord(value)) return null;
  const { id, type, targetType, targetId, targetName, requestedAt, reviewedAt, decisionReason } = value;
  const status = statuses.find(word => word === value.status);
  const isKnownTarget = targetType === 'profile' || targetType === 'community';
  if (typeof id !== 'string' || typeof type !== 'string' || typeof targetId !== 'string') return null;
  if (!isKnownTarget || !status) return null;
  return {
    id,
    targetType,
    targetId,
    targetName: typeof targetName === 'string' ? targetName : 'Verification request',
    type,
    status,
    category:
      Object.values(verificationCategories)
        .flat()
        .find(word => word === value.category) ?? 'other',
    reason: toText(value.reason),
    officialLinks: Array.isArray(value.officialLinks)
      ? value.officialLinks.filter(link => typeof link === 'string')
      : [],
    supportingText: toText(value.supportingText),
    requestedAt: typeof requestedAt === 'string' ? requestedAt : new Date().toISOString(),
    reviewedAt: toText(reviewedAt),
    decisionReason: typeof decisionReason === 'string' ? decisionReason : undefined,
  };
}

/** While there is one, nobody can apply again. */
export const isActiveRequest = (request: VerificationRequest | undefined): boolean =>
  request?.status === 'pending' || request?.status === 'approved';

/** One in each line; undefined when one of them is no plain HTTPS address, or when there are too many. */
export function readOfficialLinks(text: string): readonly string[] | undefined {
  const links = text
    .split('\n')
    .map(line => line.trim())
    .filter(Boolean);
  const isPlain = (link: string) => {
    const url = URL.parse(link);
    return url?.protocol === 'https:' && !url.username && !url.password;
  };
  return links.length <= 5 && links.every(isPlain) ? links : undefined;
}
