import type { CommunityJoinPolicy } from '../records/communityRecord.ts';

export const DISCOVERY_CATEGORIES = ['design', 'development', 'gaming', 'music', 'study', 'work'] as const;
export type DiscoveryCategory = (typeof DISCOVERY_CATEGORIES)[number];

/** A community as people who look around see it. */
export interface DiscoveryCommunity {
  readonly id: string;
  readonly name: string;
  readonly accentColor: string;
  readonly description: string;
  /** An image's address or a short text. */
  readonly icon: string;
  readonly bannerUrl?: string;
  readonly memberCount: number;
  readonly visibility: 'public';
  readonly category: DiscoveryCategory;
  readonly joinPolicy: CommunityJoinPolicy;
  readonly isMember: boolean;
}

export interface DiscoveryRow {
  id: string;
  name: string;
  accent_color: string;
  description: string | null;
  icon_url: string | null;
  banner_url: unknown;
  member_count: unknown;
  category: string | null;
  discovery_join_policy?: string | null;
  /** What some backends call it. */
  join_policy?: string | null;
  is_member: unknown;
}

export function mapDiscoveryRow(row: DiscoveryRow): DiscoveryCommunity {
  const count = Number(row.member_count);
  return {
    id: row.id,
    name: row.name,
    accentColor: row.accent_color,
    description: row.description ?? '',
    icon: row.icon_url || row.name.slice(0, 2).toUpperCase(),
    ...(typeof row.banner_url === 'string' && { bannerUrl: row.banner_url }),
    memberCount: Number.isFinite(count) ? count : 0,
    visibility: 'public',
    category: DISCOVERY_CATEGORIES.find(category => category === row.category) ?? 'work',
    joinPolicy: (row.discovery_join_policy ?? row.join_policy) === 'request' ? 'request' : 'open',
    isMember: row.is_member === true,
  };
}
