import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { followProfiles } from '#core/realtime/followProfiles.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { changeEach, reuseKnown } from '#core/state/changeRecords.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { plainName } from '#core/values/plainName.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { followStatuses } from '#people/presence/followStatuses.ts';
import { kept } from '#shell/kernel/kept.ts';
import { groupConversations } from '../groups/groupConversations.ts';
import type { DirectEvent } from '../live/directEvent.ts';
import { createDirectMessageRealtimeService } from '../live/directMessageRealtimeService.ts';
import type { DirectConversation } from '../records/directConversation.ts';
import type { GroupConversation } from '../records/groupConversation.ts';
import { announceUnread } from './announceUnread.ts';
import { getDirectConversations } from './reading/getDirectConversations.ts';

type Conversations = readonly DirectConversation[];
type Reading = Promise<ServiceResult<Conversations>>;

interface Needs extends Pick<ServiceBackend, 'getClient'> {
  userId: string;
  /** Hears of conversations in which there is more to read than before. */
  onUnread(conversation: DirectConversation): void;
}

/**
 * Whether it is known who there is. While it is "waiting" or has "failed", the list is empty for want of an answer; once it
 * is "stale", newer messages may be missing.
 */
type ListReading = 'waiting' | 'failed' | 'done' | 'stale';

/** The person's conversations with one other, those with the newest messages first. */
export interface DirectConversations extends ReadableStore<Conversations> {
  readonly reading: ReadableStore<ListReading>;
  /**
   * Reads the latest again, and all of them when the named one isn't among these. When that fails, the list stays as it
   * was.
   */
  refresh(conversationId?: string): Promise<ServiceResult<Conversations>>;
  /** Keeps the list up to date until the answer is called. */
  start(): () => void;
}

/** The latest are there at once, and all of them soon after. */
const limits = [50, 1_000];
/** A message changes several rows: the list is read once, when this time has passed without another change. */
const settleTime = 40;
/** So long the first reading waits for the live connection, which not every network lets through. */
const patience = 1_000;
/** Until what couldn't be read is asked for again. */
const retryPause = 10_000;

export function createDirectConversations({ getClient, userId, onUnread }: Needs): DirectConversations {
  const store = createStore<Conversations>([]);
  const reading = createStore<ListReading>('waiting');
  let isKnown = false;
  let latest: Reading | undefined;
  /** Those that the next reading has to tell of. They may stand far behind the latest. */
  const wanted = new Set<string>();

  function refresh(conversationId?: string): Reading {
    if (conversationId) wanted.add(conversationId);
    const own: Reading = read(() => (latest === own ? undefined : latest));
    latest = own;
    return own;
  }

  async function read(findLater: () => Reading | undefined): Promise<ServiceResult<Conversations>> {
    const client = getClient();
    if (!client) return noBackend();
    for (const limit of limits) {
      // Whatever is at hand may be open, and stays also where the longer list ends before it.
      const ids = limit === limits[0] ? [] : [...wanted, ...store.getSnapshot().map(({ id }) => id)];
      const { conversations, error } = await getDirectConversations(client, userId, limit, [...new Set(ids)]);
      // A later reading has overtaken this one, whatever became of it: what was asked for is there when that ends.
      const later = findLater();
      if (later) return later;
      if (error) {
        reading.update(before => (before === 'waiting' || before === 'failed' ? 'failed' : 'stale'));
        return failure('REQUEST_FAILED', 'Could not load direct conversations.');
      }
      const isWhole = conversations.length < limit || limit === limits.at(-1);
      const found = new Set(conversations.map(({ id }) => id));
      const isThere = [...wanted].every(id => found.has(id));
      const isEnough = isWhole || (isKnown && isThere);
      show(conversations, isWhole);
      if (isEnough) break;
    }
    wanted.clear();
    return { ok: true, data: store.getSnapshot() };
  }

  function show(conversations: Conversations, isWhole: boolean): void {
    const known = new Map(store.getSnapshot().map(conversation => [conversation.id, conversation]));
    const next = conversations.map(conversation => ({
      ...conversation,
      participantStatus: known.get(conversation.id)?.participantStatus ?? 'offline',
    }));
    const risen = next.filter(({ id, unreadCount }) => unreadCount > (known.get(id)?.unreadCount ?? 0));
    for (const { id } of next) known.delete(id);
    // The others stay until they have been read too.
    store.set(isWhole ? next : [...next, ...known.values()]);
    reading.set('done');
    // What waited before the start is no news.
    if (isKnown) risen.forEach(onUnread);
    isKnown ||= isWhole;
  }

  /** The other person is as far with the request as the list says: they have read, which it doesn't show. */
  const isOnlyReading = (event: DirectEvent) =>
    event.type === 'direct_read_state:update' &&
    store
      .getSnapshot()
      .some(({ id, peerAcceptanceState }) => id === event.conversationId && peerAcceptanceState === event.requestState);

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    reading,
    refresh,
    start() {
      const client = getClient();
      if (!client) {
        reading.set('done');
        return () => {};
      }
      let timer: ReturnType<typeof setTimeout> | undefined;
      /** A reading that is under way may not know of these changes yet. */
      const changed = new Set<string>();
      const request = (pause = settleTime) => {
        clearTimeout(timer);
        const own = setTimeout(async () => {
          for (const id of changed) wanted.add(id);
          changed.clear();
          const { ok } = await refresh();
          if (!ok && timer === own) request(retryPause);
        }, pause);
        timer = own;
      };
      request(patience);
      const leave = createDirectMessageRealtimeService({ getClient }).subscribeList(userId, event => {
        if (isOnlyReading(event)) return;
        if ('conversationId' in event) changed.add(event.conversationId);
        else if ('wasAway' in event && event.wasAway) for (const { id } of store.getSnapshot()) changed.add(id);
        request();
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
      const leaveProfiles = followProfiles(client, {
        onChange({ id, display_name, username }) {
          const names = { participantName: plainName(String(display_name)), participantUsername: String(username) };
          store.update(conversations =>
            changeEach(conversations, conversation =>
              conversation.participantUserId === id
                ? reuseKnown(conversation, { ...conversation, ...names })
                : conversation,
            ),
          );
        },
      });
      return () => {
        clearTimeout(timer);
        timer = undefined;
        leave();
        leaveStatuses();
        leaveProfiles();
      };
    },
  };
}

export const directConversations = kept('directConversations', (shell): DirectConversations => {
  // Some backends list groups here as well. Whether one of these is muted, only the group itself says.
  const state = shell.use(groupConversations);
  const findGroup = ({ id }: DirectConversation) => state.getSnapshot().groups?.find(group => group.id === id);
  const listed = createDirectConversations({
    getClient: serviceBackend.getClient,
    userId: shell.userId,
    onUnread: conversation => void announceUnread(shell, { ...conversation, ...pickMute(findGroup(conversation)) }),
  });
  let known: Conversations = [];
  const ofTwo = deriveStore({ listed, state }, ({ listed, state: { groups = [] } }) => {
    known = reuseKnown(
      known,
      listed.filter(({ id }) => !groups.some(group => group.id === id)),
    );
    return known;
  });
  return { ...listed, ...ofTwo };
});

const pickMute = ({ mutedUntil }: Partial<GroupConversation> = {}) => (mutedUntil ? { mutedUntil } : {});
