import { sleepWakeResumeService } from '#core/network/sleepWakeResumeService.ts';
import { createRefresh } from '#core/realtime/createRefresh.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { followNewest } from '#notifications/inbox/followNewest.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { GroupConversation, GroupThread } from '../records/groupConversation.ts';
import { type GroupOperations, groupOperations } from './groupOperations.ts';

interface GroupState {
  /** Whether this person may have groups; undefined until the backend has said so. */
  readonly isAvailable?: boolean;
  /** Undefined until they have been read. */
  readonly groups?: readonly GroupConversation[];
  readonly selected: string | null;
  /** The selected group, once it has been read. */
  readonly thread: GroupThread | null;
  /** What is shown may be out of date. */
  readonly readFailed: boolean;
}

/** The signed-in person's conversations with several others. */
export interface GroupConversations extends ReadableStore<GroupState> {
  /** Keeps the list at hand until the answer is called. */
  start(): () => void;
  /** Keeps list and selected group up to date while somebody looks at them; the answer ends it. */
  watch(): () => void;
  select(groupId: string | null): void;
  refresh(): Promise<void>;
  /** Runs one action after another, and reads again what each has changed, also of a group that isn't open. */
  perform<Data>(action: () => Promise<ServiceResult<Data>>, groupId?: string): Promise<ServiceResult<Data>>;
  markVisible(groupId: string, messageId: string): Promise<void>;
}

const nothing: GroupState = { selected: null, thread: null, readFailed: false };
const pollPause = 4_000;
/** Until what couldn't be read is asked for again: a call may ring there. */
const retryPause = 10_000;
/** While no group is open, notices tell of what is written, but of muted groups nobody does: one look in so many. */
const seldom = 8;

/** `followNews` calls back whenever somebody may have written or called, and answers the function that ends it. */
export function createGroupConversations(
  { callGroupDm, readGroupDmWorkspace }: Pick<GroupOperations, 'callGroupDm' | 'readGroupDmWorkspace'>,
  followNews: (onNews: () => void) => () => void = () => () => {},
): GroupConversations {
  const store = createStore(nothing);
  const patch = (changes: Partial<GroupState>) => store.update(state => reuseKnown(state, { ...state, ...changes }));
  let marked = '';
  const inTurn = createTaskQueues();
  let actions = 0;
  /** Until when the groups are muted whose list doesn't say so, by their ids. */
  const mutes = new Map<string, string | null>();
  /** Of which the person has changed something since. */
  const changed = new Set<string>();

  async function learnAvailability(): Promise<void> {
    const answer = await callGroupDm<{ enabled: boolean }>('availability', null);
    if (answer.ok) patch({ isAvailable: answer.data.enabled });
    else if (answer.error.code === 'NOT_OFFERED') patch({ isAvailable: false });
    else patch({ readFailed: true });
  }

  const refresh = createRefresh(async () => {
    if (store.getSnapshot().isAvailable === undefined) await learnAvailability();
    const { isAvailable, selected, groups } = store.getSnapshot();
    const isCurrent = () => selected === store.getSnapshot().selected;
    if (!isAvailable) return;
    const isSelected = ({ id }: GroupConversation) => id === selected;
    const readThread = () => readGroupDmWorkspace<GroupThread>('read', selected);
    const [list, early] = await Promise.all([
      readGroupDmWorkspace<readonly GroupConversation[]>('list', null),
      groups?.some(isSelected) ? readThread() : undefined,
    ]);
    if (!isCurrent()) return;
    const known = early?.ok ? early.data : store.getSnapshot().thread;
    if (list.ok) {
      await learnMutes(list.data);
      if (!isCurrent()) return;
      patch({ groups: complete(list.data, known) });
    }
    const isThere = list.ok && list.data.some(isSelected);
    const thread = isThere ? (early ?? (await readThread())) : undefined;
    if (!isCurrent()) return;
    if (!list.ok || thread?.ok === false) patch({ readFailed: true });
    else {
      const open = thread?.data ?? null;
      patch({ groups: complete(list.data, open), thread: open, readFailed: false });
    }
  });
  const requestRead = () => void refresh();

  /** Otherwise only those with something unread can call for the person. */
  async function learnMutes(groups: readonly GroupConversation[]): Promise<void> {
    const unknown = groups.filter(
      ({ id, mutedUntil, unreadCount = 0 }) =>
        mutedUntil === undefined && (changed.has(id) || (unreadCount > 0 && !mutes.has(id))),
    );
    await Promise.all(
      unknown.map(async ({ id }) => {
        const answer = await readGroupDmWorkspace<GroupThread>('read', id);
        if (!answer.ok) return;
        mutes.set(id, answer.data.mutedUntil ?? null);
        changed.delete(id);
      }),
    );
  }

  /** What the list leaves out, the open group tells: its call, and whether it is muted. */
  function complete(groups: readonly GroupConversation[], open: GroupThread | null): readonly GroupConversation[] {
    if (open) mutes.set(open.id, open.mutedUntil ?? null);
    return groups.map(group => ({
      ...group,
      mutedUntil: group.mutedUntil === undefined ? mutes.get(group.id) : group.mutedUntil,
      activeCall:
        group.activeCall === undefined && group.id === open?.id ? (open.activeCall ?? null) : group.activeCall,
    }));
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    refresh,
    async perform(action, groupId) {
      actions += 1;
      const answer = await inTurn('action', async () => {
        const done = await action();
        if (groupId) changed.add(groupId);
        await refresh();
        return done;
      });
      actions -= 1;
      return answer;
    },
    start() {
      let timer: ReturnType<typeof setTimeout> | undefined;
      let isOver = false;
      async function read(): Promise<void> {
        await refresh();
        clearTimeout(timer);
        const { isAvailable, readFailed } = store.getSnapshot();
        if (!isOver && (isAvailable === undefined || readFailed)) timer = setTimeout(read, retryPause);
      }
      const request = () => void read();
      request();
      const stops = [sleepWakeResumeService.onResume(request), followNews(request)];
      return () => {
        isOver = true;
        clearTimeout(timer);
        for (const stop of stops) stop();
      };
    },
    watch() {
      requestRead();
      let looks = 0;
      const poll = setInterval(() => {
        looks += 1;
        const isTurn = store.getSnapshot().selected !== null || looks % seldom === 0;
        if (isTurn && document.visibilityState === 'visible' && !actions) requestRead();
      }, pollPause);
      return () => clearInterval(poll);
    },
    select(groupId) {
      if (groupId === store.getSnapshot().selected) return;
      marked = '';
      patch({ selected: groupId, thread: null });
      requestRead();
    },
    async markVisible(groupId, messageId) {
      if (groupId !== store.getSnapshot().selected || marked === messageId) return;
      marked = messageId;
      const answer = await callGroupDm('markRead', groupId, { messageId });
      if (!answer.ok && marked === messageId) marked = '';
      if (answer.ok) await refresh();
    },
  };
}

export const groupConversations = kept('groupConversations', ({ use, userId }) =>
  createGroupConversations(groupOperations, onNews => {
    const leaveNotices = followNewest(use(notificationCenter), ({ category }) => category === 'dm', onNews);
    const leaveCalls = groupOperations.followCalls(userId, onNews);
    return () => {
      leaveNotices();
      leaveCalls();
    };
  }),
);
