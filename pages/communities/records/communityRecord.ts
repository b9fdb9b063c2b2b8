import { communitySlugs } from '#core/identifiers/communitySlugs.ts';
import { type CommunityKind, isCommunityKind } from './communityKind.ts';
import { type CommunityTypeSettings, normalizeCommunityTypeSettings } from './communityTypeSettings.ts';

export type CommunityVisibility = 'public' | 'private' | 'secret';
export type NotificationLevel = 'all' | 'mentions' | 'none';
export type CommunityJoinPolicy = 'open' | 'request';

export interface CommunityRecord {
  id: string;
  kind: CommunityKind;
  ownerId: string | null;
  name: string;
  description: string | null;
  iconUrl: string | null;
  bannerUrl: string | null;
  accentColor: string;
  visibility: CommunityVisibility;
  /** Visitors may read the public channels of a public community. */
  publicReadEnabled: boolean;
  defaultNotificationLevel: NotificationLevel;
  typeSettings: CommunityTypeSettings;
  rulesEnabled: boolean;
  rulesVersion: string;
  discoveryListed: boolean;
  discoveryCategory: string | null;
  discoveryJoinPolicy: CommunityJoinPolicy;
  publicSlug: string | null;
  createdAt: string;
  updatedAt: string;
  /** The signed-in person's id when that person is a member. */
  currentUserMembershipUserId?: string;
  /** The channel template that a new community was made with. */
  templateId?: string;
}

/** What every reader of the table `communities` selects. */
export const COMMUNITY_SELECT_COLUMNS =
  'id, kind, owner_id, name, description, icon_url, banner_url, accent_color, visibility, public_read_enabled, default_notification_level, type_settings, rules_enabled, rules_version, discovery_listed, category, discovery_join_policy, created_at, updated_at';

/** For a backend whose communities have no kind yet. */
export const LEGACY_COMMUNITY_SELECT_COLUMNS =
  'id, owner_id, name, description, icon_url, accent_color, visibility, public_read_enabled, rules_enabled, rules_version, created_at, updated_at';

export interface CommunityRow {
  id: string;
  kind?: unknown;
  owner_id: string | null;
  name: string;
  description: string | null;
  icon_url: string | null;
  banner_url?: string | null;
  accent_color: string;
  visibility: CommunityVisibility;
  public_read_enabled: boolean;
  default_notification_level?: NotificationLevel | null;
  type_settings?: unknown;
  rules_enabled: boolean;
  rules_version: string;
  discovery_listed?: boolean | null;
  category?: string | null;
  discovery_join_policy?: CommunityJoinPolicy | null;
  created_at: string;
  updated_at: string;
}

/** Raises for a kind that this version doesn't know. */
export function mapCommunityRow(row: CommunityRow): CommunityRecord {
  const kind = row.kind ?? 'text';
  if (!isCommunityKind(kind)) throw new Error('Community row contains an invalid kind.');
  return {
    id: row.id,
    kind,
    ownerId: row.owner_id,
    name: row.name,
    description: row.description,
    iconUrl: row.icon_url,
    bannerUrl: row.banner_url ?? null,
    accentColor: row.accent_color,
    visibility: row.visibility,
    publicReadEnabled: row.public_read_enabled,
    defaultNotificationLevel: row.default_notification_level ?? 'mentions',
    typeSettings: normalizeCommunityTypeSettings(kind, row.type_settings),
    rulesEnabled: row.rules_enabled,
    rulesVersion: row.rules_version,
    discoveryListed: row.discovery_listed ?? false,
    discoveryCategory: row.category ?? null,
    discoveryJoinPolicy: row.discovery_join_policy ?? 'open',
    publicSlug: communitySlugs.get(row.id),
    createdAt: row.created_at,
    updatedAt: row.updated_at,
  };
}
