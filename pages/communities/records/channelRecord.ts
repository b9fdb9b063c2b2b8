import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';

export type ChannelType = 'text' | 'voice' | 'forum' | 'announcement';

export interface ChannelRecord {
  id: string;
  communityId: string;
  categoryId: string | null;
  name: string;
  type: ChannelType;
  topic: string | null;
  isPrivate: boolean;
  publicReadEnabled: boolean;
  /** Within its category. */
  position: number;
  createdAt: string;
  updatedAt: string;
}

export interface ChannelCategoryRecord {
  id: string;
  communityId: string;
  name: string;
  position: number;
  createdAt: string;
  updatedAt: string;
}

export const CHANNEL_SELECT_COLUMNS =
  'id, community_id, category_id, name, type, topic, is_private, public_read_enabled, position, created_at, updated_at';
export const CATEGORY_SELECT_COLUMNS = 'id, community_id, name, position, created_at, updated_at';

export interface ChannelRow {
  id: string;
  community_id: string;
  category_id: string | null;
  name: string;
  type: ChannelType;
  topic: string | null;
  is_private: boolean;
  public_read_enabled: boolean;
  position: number;
  created_at: string;
  updated_at: string;
}

export interface CategoryRow {
  id: string;
  community_id: string;
  name: string;
  position: number;
  created_at: string;
  updated_at: string;
}

export const mapChannelRow = (row: ChannelRow): ChannelRecord => ({
  id: row.id,
  communityId: row.community_id,
  categoryId: row.category_id,
  name: row.name,
  type: row.type,
  topic: row.topic,
  isPrivate: row.is_private,
  publicReadEnabled: row.public_read_enabled,
  position: row.position,
  createdAt: row.created_at,
  updatedAt: row.updated_at,
});

export const mapCategoryRow = (row: CategoryRow): ChannelCategoryRecord => ({
  id: row.id,
  communityId: row.community_id,
  name: row.name,
  position: row.position,
  createdAt: row.created_at,
  updatedAt: row.updated_at,
});

/** The backend insists on this form. Letters that have no like among a to z are dropped. */
export const normalizeChannelName = (name: string): string =>
  toPlainLetters(name.trim())
    .replace(/\s+/g, '-')
    .replace(/[^a-z0-9_-]/g, '')
    .replace(/-+/g, '-')
    .slice(0, 80);
