import type { RealtimePostgresChangesPayload } from '@supabase/supabase-js';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import type { CommunityReader } from '../joined/communityServices.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { createCommunityLoader } from './context/loadCommunity.ts';
import { createReloadTimer } from './context/reloadTimer.ts';

type Row = Record<string, unknown>;

/** So many communities load at the same time. */
const atOnce = 4;

const watchedTables = [
  'communities',
  'channels',
  'community_members',
  'roles',
  'community_member_roles',
  'community_role_permissions',
  'community_permission_overrides',
  'community_member_restrictions',
];

/** What it takes to say which channels of some communities the person may see and write in, and when to ask again. */
export function createFeedChannelContext({
  userId,
  ...backend
}: ServiceBackend & { userId: string }): Pick<CommunityReader, 'loadFeedChannelContext' | 'watchFeedChannelContext'> {
  const loadCommunity = createCommunityLoader(backend);
  /** The community of each loaded row: when one is deleted, the backend tells only its key. */
  const owners = new Map<unknown, string>();

  function findCommunity(table: string, change: RealtimePostgresChangesPayload<Row>): unknown {
    const row: Row = change.eventType === 'DELETE' ? change.old : change.new;
    if (table === 'communities') return row.id;
    return row.community_id ?? owners.get(row.id) ?? owners.get(row.member_id) ?? owners.get(row.role_id);
  }

  return {
    async loadFeedChannelContext(communityIds) {
      const client = backend.getClient();
      if (!client) return { ok: false };
      const communities: WorkspaceCommunity[] = [];
      const waiting = [...new Set(communityIds)];
      const work = async () => {
        for (let id = waiting.shift(); id !== undefined; id = waiting.shift()) {
          const community = await loadCommunity(client, id, userId);
          if (!community) continue;
          communities.push(community);
          for (const row of listRows(community)) owners.set(row.id, community.id);
        }
      };
      try {
        await Promise.all(Array.from({ length: atOnce }, work));
        return { ok: true, communities };
      } catch (error) {
        // All or nothing: the others needn't load any more.
        waiting.length = 0;
        loggingService.logWarn('Communities could not be loaded', { error });
        return { ok: false };
      }
    },

    watchFeedChannelContext(communityIds, onChange) {
      const client = backend.getClient();
      if (!client) return () => {};
      const ids = new Set<unknown>(communityIds);
      const timer = createReloadTimer(() => {
        for (const id of communityIds) backend.requests.invalidatePrefix(`community-roles:${id}`);
        onChange();
      });

      const leave = uniqueRealtimeSubscription(
        client,
        'feed-context',
        userId,
        channel => {
          for (const table of watchedTables) {
            channel.on<Row>('postgres_changes', { event: '*', schema: 'public', table }, change => {
              if (ids.has(findCommunity(table, change))) timer.request('change');
            });
          }
        },
        {
          onStatus(status) {
            if (status === 'connected') timer.noteConnected();
            if (status === 'reconnecting' || status === 'disconnected') timer.request('error');
          },
        },
      );
      const interval = setInterval(() => timer.request('interval'), 30_000);
      const ended = new AbortController();
      for (const event of ['focus', 'online']) {
        globalThis.addEventListener?.(event, () => timer.request('focus'), { signal: ended.signal });
      }
      return () => {
        timer.stop();
        clearInterval(interval);
        ended.abort();
        leave();
      };
    },
  };
}

const listRows = ({ categories, roles, members }: WorkspaceCommunity) => [
  ...categories.flatMap(category => category.channels),
  ...roles,
  ...members,
];
