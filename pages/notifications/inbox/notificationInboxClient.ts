import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { NoticeFeatures } from './noticeKinds.ts';
import type { NotificationItem } from './notificationItem.ts';
import type { NotificationRecord } from './notificationRecord.ts';
import { mapNotificationRow } from './rows/mapNotificationRow.ts';

type Category = NotificationItem['category'];

/** The person's rows at the backend, which lets nobody read or change those of others. */
export interface NotificationInboxClient {
  /** The newest of these categories, however many reactions and direct messages have come since. */
  list(categories: readonly Category[], limit?: number): Promise<ServiceResult<readonly NotificationItem[]>>;
  markRead(id: string): Promise<ServiceResult>;
  /** All until this one: what came since, nobody has seen. */
  markAllRead(createdAt: string): Promise<ServiceResult>;
  softDelete(id: string): Promise<ServiceResult>;
  /** Also tells when the connection is there or back: what happened before that has to be read. */
  subscribeToChanges(userId: string, listener: () => void): () => void;
}

const baseColumns =
  'id, category, title, preview, actor_id, context_kind, context_label, community_id, channel_id, message_id, user_id, created_at, read_at';
const columns =
  'id, category, title, preview, actor_id, context_kind, context_label, community_id, channel_id, message_id, podcast_episode_id, meeting_room_id, meeting_session_id, meeting_starts_at, deep_link, source_event_id, resource_id, safe_metadata, user_id, created_at, read_at';
const missingColumn = '42703';
const channel = 'notification-inbox';
const refusals = {
  list: failure('NOTIFICATION_INBOX_FAILED', 'Corvela could not load the notifications.'),
  change: failure('NOTIFICATION_CHANGE_FAILED', 'Corvela could not change a notification.'),
};

export function createNotificationInboxClient({
  getClient,
  features,
}: Pick<ServiceBackend, 'getClient'> & { features: NoticeFeatures }): NotificationInboxClient {
  const now = () => new Date().toISOString();
  const change = (changes: object, narrow: (rows: ReturnType<typeof update>) => ReturnType<typeof update>) =>
    ask(getClient, client => narrow(update(client, changes)), refusals.change);

  return {
    list: (categories, limit = 100) =>
      ask(getClient, client => readItems(client, features, categories, limit), refusals.list),
    markRead: id => change({ read_at: now() }, rows => rows.eq('id', id)),
    markAllRead: createdAt => change({ read_at: now() }, rows => rows.is('read_at', null).lte('created_at', createdAt)),
    softDelete: id => change({ deleted_at: now() }, rows => rows.eq('id', id)),
    subscribeToChanges(userId, listener) {
      const client = getClient();
      if (!client) return () => {};
      const filter = `recipient_id=eq.${userId}`;
      return keepChannel(client, {
        name: () => `notification-inbox:${userId}:${crypto.randomUUID()}`,
        listen: opened =>
          opened.on('postgres_changes', { event: '*', schema: 'public', table: 'notifications', filter }, listener),
        onJoined: listener,
        onSilence: listener,
      });
    },
  };
}

const update = (client: SupabaseClient, changes: object) =>
  client.from('notifications').update(changes).is('deleted_at', null);

async function readItems(
  client: SupabaseClient,
  features: NoticeFeatures,
  categories: readonly Category[],
  limit: number,
) {
  const read = (names: string, wanted = categories) =>
    client
      .from('notifications')
      .select(names)
      .is('deleted_at', null)
      .in('category', wanted)
      .order('created_at', { ascending: false })
      .limit(Math.min(Math.max(limit, 1), 250))
      .overrideTypes<NotificationRecord[], { merge: false }>();
  let known = columns;
  let answer = await read(known);
  if (answer.error?.code === missingColumn) {
    const note = 'Notification inbox is using the base schema until hosted migrations are applied';
    loggingService.logWarn(note, { operation: 'list', code: missingColumn }, channel);
    known = baseColumns;
    answer = await read(known);
  }
  if (answer.error) return answer;
  // A post may call forth hundreds of reactions, and a friend write as much in a day. Nobody would find the rest there.
  const rare = categories.filter(category => category !== 'reaction' && category !== 'dm');
  const isCut = answer.data.length >= limit && rare.length < categories.length;
  const rest = isCut ? await read(known, rare) : undefined;
  if (rest?.error) return rest;
  const rows = [...new Map([...answer.data, ...(rest?.data ?? [])].map(row => [row.id, row])).values()];
  const actors = await readActors(client, rows);
  const items = rows.map((row): NotificationItem => {
    const item = mapNotificationRow(features, row);
    const actor = actors.get(item.actorId ?? '');
    return actor ? { ...item, actor } : item;
  });
  return { data: items, error: null };
}

interface ActorRow {
  id: string;
  display_name: string;
  username: string;
  avatar_url: string | null;
}

/** Notifications without pictures are better than none. */
async function readActors(client: SupabaseClient, records: readonly NotificationRecord[]) {
  const { data, error } = await readByIds<ActorRow>(
    [...new Set(records.flatMap(({ actor_id: id }) => id ?? []))],
    ids => client.from('profiles').select('id, display_name, username, avatar_url').in('id', ids),
  );
  if (error) loggingService.logWarn('Who caused notifications could not be read', { code: error.code }, channel);
  return new Map(
    data.map(({ id, display_name: displayName, username, avatar_url: avatarUrl }) => [
      id,
      { displayName, username, avatarUrl },
    ]),
  );
}
