import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { countMentionsOf } from '#core/messaging/mentions.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { ChannelUnreadState } from '../joined/channelUnreadService.ts';
import type { CountSinceRead } from '../joined/communityServices.ts';
import { type DeviceReadPositions, deviceReadPositions, type ReadMessage } from './deviceReadPositions.ts';

interface CountSinceReadNeeds extends Pick<ServiceBackend, 'getClient'> {
  positions: Pick<DeviceReadPositions, 'list'>;
  userId: string;
  /** Undefined until it is known. */
  getUsername(): string | undefined;
  listBlocked(): readonly string[];
}

interface Written {
  channel_id: string;
  author_id: string;
  body: string;
}

/** As many as the backend answers at once. Behind them nobody counts on. */
const mostCounted = 1_000;

/**
 * Takes from the backend's counts what the person has read on this device without the backend knowing. What it can't find
 * out stays as the backend says.
 */
export function createCountSinceRead({
  getClient,
  positions,
  userId,
  getUsername,
  listBlocked,
}: CountSinceReadNeeds): CountSinceRead {
  async function listSince(read: ReadonlyMap<string, ReadMessage>): Promise<readonly Written[] | undefined> {
    if (!read.size) return [];
    const later = [...read].map(([id, { sequence }]) => `and(channel_id.eq.${id},sequence.gt.${sequence})`);
    const reply = await getClient()
      ?.from('messages')
      .select('channel_id, author_id, body')
      .or(later.join())
      .is('thread_id', null)
      .is('deleted_at', null)
      .limit(mostCounted);
    return reply?.data && reply.data.length < mostCounted ? reply.data : undefined;
  }

  return async (states: readonly ChannelUnreadState[]): Promise<readonly ChannelUnreadState[]> => {
    const waiting = states.filter(({ unreadCount, mentionCount }) => unreadCount > 0 || mentionCount > 0);
    const read = positions.list(waiting.map(({ channelId }) => channelId));
    if (!read.size) return states;
    const isNewer = ({ channelId, lastMessageId }: ChannelUnreadState) =>
      read.has(channelId) && read.get(channelId)?.messageId !== lastMessageId;
    const open = new Set(waiting.filter(isNewer).map(({ channelId }) => channelId));
    const written = await listSince(new Map([...read].filter(([channelId]) => open.has(channelId))));
    const blocked = new Set([userId, ...listBlocked()]);
    const username = getUsername();
    return states.map(state => {
      const { messageId } = read.get(state.channelId) ?? {};
      if (!messageId) return state;
      if (!written && open.has(state.channelId)) return { ...state, lastReadMessageId: messageId };
      const news = (written ?? []).filter(
        ({ channel_id, author_id }) => channel_id === state.channelId && !blocked.has(author_id),
      );
      // The backend has learnt more from elsewhere.
      if (news.length > state.unreadCount) return state;
      const calls = news.reduce((sum, { body }) => sum + countMentionsOf(body, { username: username ?? '' }), 0);
      const mentionCount = username === undefined ? Math.min(state.mentionCount, news.length) : calls;
      return { ...state, unreadCount: news.length, mentionCount, lastReadMessageId: messageId };
    });
  };
}

export const ownCountSinceRead = kept('ownCountSinceRead', ({ userId, use }) =>
  createCountSinceRead({
    getClient: serviceBackend.getClient,
    positions: use(deviceReadPositions),
    userId,
    getUsername: () => use(ownProfileStore).getSnapshot()?.username,
    listBlocked: () => use(blockedUserIds).getSnapshot(),
  }),
);
