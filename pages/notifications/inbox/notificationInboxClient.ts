import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { readByIds } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { NotificationItem } from './notificationItem.ts';
import { mapNotificationRow, type NotificationRecord } from './rows/mapNotificationRow.ts';

/** The person's rows at the backend, which lets nobody read or change those of others. */
export interface NotificationInboxClient {
  list(limit?: number): Promise<ServiceResult<readonly NotificationItem[]>>;
  /** The changes answer whether they were done. */
  markRead(id: string): Promise<boolean>;
  markAllRead(): Promise<boolean>;
  softDelete(id: string): Promise<boolean>;
  /** Also tells when the connection is there or back: what happened before that has to be read. */
  subscribeToChanges(userId: string, listener: () => void): () => void;
}

const baseColumns =
  'id, category, title, preview, actor_id, context_kind, context_label, community_id, channel_id, message_id, user_id, created_at, read_at';
const columns = `${baseColumns}, podcast_episode_id, meeting_room_id, meeting_session_id, meeting_starts_at, deep_link, source_event_id, resource_id, safe_metadata`;
const missingColumn = '42703';
const channel = 'notification-inbox';

export function createNotificationInboxClient({
  getClient,
}: Pick<ServiceBackend, 'getClient'>): NotificationInboxClient {
  const table = (client: SupabaseClient) => client.from('notifications');
  const now = () => new Date().toISOString();

  async function write(
    operation: string,
    change: (client: SupabaseClient) => PromiseLike<{ error: PostgrestError | null }>,
  ): Promise<boolean> {
    const client = getClient();
    if (!client) return false;
    const { error } = await change(client);
    if (error) logFailure(operation, error);
    return !error;
  }

  return {
    async list(limit = 100) {
      const client = getClient();
      if (!client) return failure('NOTIFICATION_INBOX_UNAVAILABLE', 'Supabase client is unavailable.');
      const read = (names: string) =>
        table(client)
          .select(names)
          .is('deleted_at', null)
          .order('created_at', { ascending: false })
          .limit(Math.min(Math.max(limit, 1), 250))
          .overrideTypes<NotificationRecord[], { merge: false }>();
      let operation = 'list';
      let answer = await read(columns);
      if (answer.error?.code === missingColumn) {
        const note = 'Notification inbox is using the base schema until hosted migrations are applied';
        loggingService.logWarn(note, { operation, code: missingColumn }, channel);
        operation = 'list-base-schema';
        answer = await read(baseColumns);
      }
      if (!answer.error) {
        const actors = await readActors(client, answer.data);
        const addActor = (item: NotificationItem) => {
          const actor = actors.get(item.actorId ?? '');
          return actor ? { ...item, actor } : item;
        };
        return { ok: true, data: answer.data.map(row => addActor(mapNotificationRow(row))) };
      }
      logFailure(operation, answer.error);
      return failure('NOTIFICATION_INBOX_FAILED', 'Corvela could not load the notifications.');
    },
    markRead: id =>
      write('mark-read', client => table(client).update({ read_at: now() }).eq('id', id).is('deleted_at', null)),
    markAllRead: () =>
      write('mark-all-read', client =>
        table(client).update({ read_at: now() }).is('read_at', null).is('deleted_at', null),
      ),
    softDelete: id =>
      write('soft-delete', client => table(client).update({ deleted_at: now() }).eq('id', id).is('deleted_at', null)),
    subscribeToChanges(userId, listener) {
      const client = getClient();
      if (!client) return () => {};
      const filter = `recipient_id=eq.${userId}`;
      return keepChannel(client, {
        name: () => `notification-inbox:${userId}:${crypto.randomUUID()}`,
        listen: opened =>
          opened.on('postgres_changes', { event: '*', schema: 'public', table: 'notifications', filter }, listener),
        onJoined: listener,
      });
    },
  };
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
  if (error) logFailure('read-actors', error);
  return new Map(
    data.map(({ id, display_name: displayName, username, avatar_url: avatarUrl }) => [
      id,
      { displayName, username, avatarUrl },
    ]),
  );
}

const logFailure = (operation: string, { code }: PostgrestError) =>
  loggingService.logWarn('Notification inbox operation failed', { operation, code: code || 'unknown' }, channel);

export const notificationInboxClient = createNotificationInboxClient(serviceBackend);
