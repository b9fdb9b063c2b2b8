import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { followStatuses } from '#people/presence/followStatuses.ts';
import { createDirectMessageRealtimeService } from '../live/directMessageRealtimeService.ts';
import type { DirectConversation } from '../records/directConversation.ts';
import { readConversations } from './reading/readConversations.ts';

type Conversations = readonly DirectConversation[];

/** The signed-in person's conversations with one other, those with the newest messages first. */
export interface DirectConversations extends ReadableStore<Conversations> {
  /** Reads the list again. When that fails, it stays as it was. */
  refresh(): Promise<ServiceResult<Conversations>>;
  /**
   * Keeps the list up to date until the answer is called, which forgets it. The listener hears of conversations in which
   * there is more to read than before.
   */
  follow(userId: string, onUnread: (conversation: DirectConversation) => void): () => void;
}

/** A message changes several rows: the list is read once, when this time has passed without another change. */
const settleTime = 40;

export function createDirectConversations({ getClient }: Pick<ServiceBackend, 'getClient'>): DirectConversations {
  const store = createStore<Conversations>([]);
  let run: { userId: string; isKnown: boolean; onUnread: (conversation: DirectConversation) => void } | undefined;
  let latest = {};

  async function refresh(): Promise<ServiceResult<Conversations>> {
    const client = getClient();
    const current = run;
    if (!client) return noBackend();
    if (!current) return failure('AUTH_REQUIRED', 'Sign in to use direct messages.');
    const own = {};
    latest = own;
    const { conversations, error } = await readConversations(client, current.userId);
    if (error) return failure('REQUEST_FAILED', 'Could not load direct conversations.');
    // Another person may have signed in meanwhile, or a later reading have overtaken this one.
    if (latest !== own || run !== current) return { ok: true, data: store.getSnapshot() };
    const known = new Map(store.getSnapshot().map(conversation => [conversation.id, conversation]));
    const next = conversations.map(conversation => ({
      ...conversation,
      participantStatus: known.get(conversation.id)?.participantStatus ?? 'offline',
    }));
    const risen = next.filter(({ id, unreadCount }) => unreadCount > (known.get(id)?.unreadCount ?? 0));
    store.set(next);
    // What waited before the start is no news.
    if (current.isKnown) risen.forEach(current.onUnread);
    current.isKnown = true;
    return { ok: true, data: next };
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    refresh,
    follow(userId, onUnread) {
      const client = getClient();
      if (!client) return () => {};
      run = { userId, isKnown: false, onUnread };
      let timer: ReturnType<typeof setTimeout> | undefined;
      const leave = createDirectMessageRealtimeService({ getClient }).subscribeList(userId, () => {
        clearTimeout(timer);
        timer = setTimeout(refresh, settleTime);
      });
      const leaveStatuses = followStatuses(client, {
        topic: realtimeTopics.directPresence(userId),
        userIds: deriveStore({ store }, parts => parts.store.map(({ participantUserId }) => participantUserId)),
        onChange: statuses =>
          store.update(conversations =>
            conversations.map(conversation => ({
              ...conversation,
              participantStatus: statuses.get(conversation.participantUserId) ?? conversation.participantStatus,
            })),
          ),
      });
      return () => {
        run = undefined;
        clearTimeout(timer);
        leave();
        leaveStatuses();
        store.set([]);
      };
    },
  };
}

export const directConversations = createDirectConversations(serviceBackend);
