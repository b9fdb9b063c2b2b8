import { isRecord } from '#core/values/isRecord.ts';
import { isCommunityKind } from '../../records/communityKind.ts';
import type { InviteCampaignRecord, InvitePreview } from '../communityInvite.ts';
import { refuseInvite } from './inviteRefusals.ts';

export interface InviteRecord {
  id: string;
  community_id: string;
  created_by: string;
  max_uses: number | null;
  uses: number;
  expires_at: string | null;
  revoked_at: string | null;
  created_at: string;
  campaign_label?: string | null;
  last_used_at?: string | null;
  creator_name?: string | null;
}

export const readInvite = (row: InviteRecord): InviteCampaignRecord => ({
  id: row.id,
  communityId: row.community_id,
  createdBy: row.created_by,
  creatorName: row.creator_name ?? '',
  maxUses: row.max_uses,
  uses: row.uses,
  expiresAt: row.expires_at,
  revokedAt: row.revoked_at,
  createdAt: row.created_at,
  lastUsedAt: row.last_used_at ?? null,
  label: row.campaign_label ?? null,
});

export interface PreviewRow {
  community_id: string;
  community_name: string;
  community_kind: unknown;
  description: string | null;
  visibility: unknown;
  member_count: number;
  /** Older backends don't say so. */
  founding_community?: boolean;
  expires_at: string | null;
  rules_enabled: unknown;
  rules_version: unknown;
  rules_digest: unknown;
  published_rules: unknown;
}

/** Joining is closed to everybody when what they would accept can't be shown in full. */
export function readPreview(row: PreviewRow) {
  const { community_kind: kind, visibility } = row;
  if (!isCommunityKind(kind) || (visibility !== 'public' && visibility !== 'private')) {
    return refuseInvite('INVITE_INVALID');
  }
  const rules = row.rules_enabled === false ? null : readRules(row);
  if (rules === undefined) return refuseInvite('RULES_UNAVAILABLE');
  const preview: InvitePreview = {
    communityId: row.community_id,
    name: row.community_name,
    kind,
    description: row.description,
    visibility,
    memberCount: row.member_count,
    isFounding: row.founding_community === true,
    expiresAt: row.expires_at,
    rules,
  };
  return { ok: true, data: preview } as const;
}

type Rule = NonNullable<InvitePreview['rules']>['list'][number];

const isText = (value: unknown, longest: number) =>
  typeof value === 'string' && value.trim() !== '' && value.length <= longest;

const isRule = (rule: unknown): rule is Rule =>
  isRecord(rule) &&
  typeof rule.id === 'string' &&
  isText(rule.title, 120) &&
  isText(rule.body, 2_000) &&
  typeof rule.required === 'boolean';

function readRules({ rules_enabled, rules_version, rules_digest, published_rules: list }: PreviewRow) {
  const isComplete =
    rules_enabled === true &&
    isText(rules_version, Number.POSITIVE_INFINITY) &&
    /^[\da-f]{64}$/.test(String(rules_digest)) &&
    Array.isArray(list) &&
    list.length > 0 &&
    list.length <= 10 &&
    list.every(isRule);
  return isComplete
    ? { version: String(rules_version), digest: String(rules_digest), list: list as Rule[] }
    : undefined;
}
