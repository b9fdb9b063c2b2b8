import { serverClock } from '#core/backend/serverClock.ts';
import type { CommunityKind } from '../records/communityKind.ts';
import type { CommunityVisibility } from '../records/communityRecord.ts';

/** A link that lets people into a community, as everybody sees it who may invite. */
export interface InviteCampaignRecord {
  readonly id: string;
  readonly communityId: string;
  readonly createdBy: string;
  readonly creatorName: string;
  /** Null for any number. */
  readonly maxUses: number | null;
  readonly uses: number;
  /** Null when it never ends. */
  readonly expiresAt: string | null;
  readonly revokedAt: string | null;
  readonly createdAt: string;
  readonly lastUsedAt: string | null;
  /** What its author calls it. */
  readonly label: string | null;
}

/** Only its author learns the code, and only once. */
export type CommunityInviteRecord = InviteCampaignRecord & { readonly code: string };

export type InviteLifecycleStatus = 'active' | 'revoked' | 'expired' | 'exhausted';

export function getLifecycleStatus(
  { revokedAt, expiresAt, maxUses, uses }: Pick<InviteCampaignRecord, 'revokedAt' | 'expiresAt' | 'maxUses' | 'uses'>,
  now = serverClock.now(),
): InviteLifecycleStatus {
  if (revokedAt) return 'revoked';
  if (expiresAt && Date.parse(expiresAt) <= now) return 'expired';
  return maxUses !== null && uses >= maxUses ? 'exhausted' : 'active';
}

/** What somebody sees of a community before they accept its invitation. */
export interface InvitePreview {
  /** Unknown of a secret community until somebody is in. */
  readonly communityId?: string;
  readonly name: string;
  readonly kind: CommunityKind;
  readonly description: string | null;
  readonly visibility: CommunityVisibility;
  readonly memberCount: number;
  /** It was there when the service began. */
  readonly isFounding: boolean;
  readonly expiresAt: string | null;
  /** What has to be accepted; null where nothing has. */
  readonly rules: ShownRules | null;
  readonly secret?: SecretTerms;
}

interface ShownRules {
  readonly version: string;
  /** Tells the backend which wording somebody has read. */
  readonly digest?: string;
  readonly list: readonly {
    readonly id: string;
    readonly title: string;
    readonly body: string;
    readonly required?: boolean;
  }[];
}

/** What else a secret community asks of the one person whom it invites. */
interface SecretTerms {
  readonly warnings: readonly string[];
  readonly warningVersion: string;
  /** Why this account can't join for now. */
  readonly obstacle?: 'EMAIL_VERIFICATION_REQUIRED' | 'ACCOUNT_SUSPENDED' | undefined;
}

export interface InviteAcceptResult {
  readonly communityId: string;
  readonly status: 'joined' | 'already_member';
}
