import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, oneOf, text, uuid } from '../../core/schema.ts';
import { followNews } from '../notifications/newsFollowers.ts';
import { type Channel, channel_categories, channels, requirePermission } from './communities.ts';
import { move } from './order.ts';

const channelType = oneOf('text', 'voice', 'forum', 'announcement');

/** Small letters, digits and hyphens, whatever a client sends. */
function channelName(given: string): string {
  const name = given
    .trim()
    .toLowerCase()
    .replace(/\s+/g, '-')
    .replace(/[^a-z0-9_-]/g, '')
    .replace(/-+/g, '-')
    .slice(0, 80);
  return name || fail('CHANNEL_NAME_INVALID', '23514');
}
/** Whoever reads "general" has to know which one is meant. */
function requireFreeName(db: Database, community_id: string, name: string, own?: string): string {
  const isTaken = db(channels)
    .where({ community_id, name })
    .some(({ id }) => id !== own);
  return isTaken ? fail('CHANNEL_NAME_TAKEN', '23505') : name;
}
function requireCategory(db: Database, community_id: string, id: string | null): string | null {
  return id === null || db(channel_categories).has({ id, community_id }) ? id : fail('CATEGORY_NOT_FOUND');
}
function endOf(rows: { position: number }[]): number {
  return Math.max(-1, ...rows.map(row => row.position)) + 1;
}
function requireChannel(db: Database, user: string, id: string): Channel {
  const channel = db(channels).get(id) ?? fail('CHANNEL_NOT_FOUND');
  requirePermission(db, user, 'manageChannels', channel.community_id);
  return channel;
}

export const create_managed_text_channel = rpc(
  {
    target_community_id: uuid,
    target_category_id: uuid.null,
    channel_name: text,
    channel_type: channelType,
    channel_topic: text.null,
    channel_is_private: bool,
    channel_public_read_enabled: bool,
  },
  ({ db, me }, { target_community_id: community_id, ...args }) => {
    requirePermission(db, me, 'manageChannels', community_id);
    const category_id = requireCategory(db, community_id, args.target_category_id);
    const channel = db(channels).insert({
      community_id,
      category_id,
      name: requireFreeName(db, community_id, channelName(args.channel_name)),
      type: args.channel_type,
      topic: args.channel_topic?.slice(0, 300),
      is_private: args.channel_is_private,
      public_read_enabled: !args.channel_is_private && args.channel_public_read_enabled,
      position: endOf(db(channels).where({ community_id, category_id })),
    });
    followNews(db, { community_id, id: channel.id });
    return [channel];
  },
);

export const update_managed_channel = rpc(
  {
    target_channel_id: uuid,
    next_name: text,
    next_type: channelType,
    next_topic: text.null,
    next_category_id: uuid.null,
    next_is_private: bool,
    next_public_read_enabled: bool,
  },
  ({ db, me }, { target_channel_id, ...args }) => {
    const { id, community_id, type, category_id: old, position } = requireChannel(db, me, target_channel_id);
    const category_id = requireCategory(db, community_id, args.next_category_id);
    const changed = db(channels).update(
      { id },
      {
        name: requireFreeName(db, community_id, channelName(args.next_name), id),
        type: args.next_type,
        topic: args.next_topic?.slice(0, 300) ?? null,
        category_id,
        position: category_id === old ? position : endOf(db(channels).where({ community_id, category_id })),
        is_private: args.next_is_private,
        public_read_enabled: !args.next_is_private && args.next_public_read_enabled,
        updated_at: currentTime(),
      },
    );
    if (type !== 'announcement') followNews(db, { id, community_id });
    return changed;
  },
);

export const delete_managed_channel = rpc(
  { target_channel_id: uuid, confirmation_name: text.null },
  ({ db, me }, { target_channel_id }) => {
    const { id, community_id } = requireChannel(db, me, target_channel_id);
    const others = db(channels)
      .where({ community_id })
      .filter(channel => channel.id !== id);
    const fallback = others.find(channel => channel.type === 'text' && !channel.is_private) ?? others[0];
    if (!fallback) return fail('LAST_CHANNEL_REQUIRED');
    db(channels).delete({ id });
    return [{ deleted_channel_id: id, fallback_channel_id: fallback.id }];
  },
);

export const move_managed_channel = rpc(
  {
    target_channel_id: uuid,
    expected_community_id: uuid,
    expected_category_id: uuid.null,
    move_direction: oneOf('up', 'down'),
  },
  ({ db, me }, { target_channel_id, expected_community_id, expected_category_id, move_direction }) => {
    const { id, community_id, category_id } = requireChannel(db, me, target_channel_id);
    if (community_id !== expected_community_id || category_id !== expected_category_id) fail('CHANNEL_MOVED_MEANWHILE');
    for (const [position, channel] of move(db(channels).where({ community_id, category_id }), id, move_direction)) {
      db(channels).update({ id: channel }, { position });
    }
  },
);
