import { sleepWakeResumeService } from '#core/network/sleepWakeResumeService.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { GroupAttachment, GroupConversation, GroupThread } from '../records/groupConversation.ts';
import { type GroupOperations, groupOperations } from './groupOperations.ts';

interface GroupState {
  /** Whether this person may have groups; undefined until the backend has said so. */
  readonly isAvailable?: boolean;
  /** Undefined until they have been read. */
  readonly groups?: readonly GroupConversation[];
  readonly selected: string | null;
  /** The selected group, once it has been read. */
  readonly thread: GroupThread | null;
  /** An action runs; meanwhile no other begins. */
  readonly isBusy: boolean;
  /** What failed last: reading, an emoji that is for subscribers, or another action. */
  readonly error: 'lookup' | 'emoji' | 'action' | null;
}

/** The signed-in person's conversations with several others. */
export interface GroupConversations extends ReadableStore<GroupState> {
  /** Keeps the list at hand until the answer is called. */
  start(): () => void;
  /** Keeps list and selected group up to date while somebody looks at them; the answer ends it. */
  watch(): () => void;
  select(groupId: string | null): void;
  refresh(): Promise<void>;
  /** Runs one action at a time and reads again what it changed. Answers whether it was done. */
  perform(action: () => Promise<ServiceResult>): Promise<boolean>;
  /** Whoever sends the same draft again after a failure sends it once. */
  send(body: string, attachments?: readonly GroupAttachment[]): Promise<boolean>;
  markVisible(groupId: string, messageId: string): Promise<void>;
}

const nothing: GroupState = { selected: null, thread: null, isBusy: false, error: null };
const pollPause = 4_000;

export function createGroupConversations({ callGroupDm, readGroupDmWorkspace }: GroupOperations): GroupConversations {
  const store = createStore(nothing);
  const patch = (changes: Partial<GroupState>) => store.update(state => ({ ...state, ...changes }));
  let reading: Promise<void> | undefined;
  let isOutdated = false;
  let draft: { readonly signature: string; readonly requestId: string } | undefined;
  let marked = '';

  async function learnAvailability(): Promise<void> {
    const answer = await callGroupDm<{ enabled: boolean }>('availability', null);
    if (answer.ok) patch({ isAvailable: answer.data.enabled });
  }

  async function readOnce(): Promise<void> {
    if (store.getSnapshot().isAvailable === undefined) await learnAvailability();
    const { isAvailable, selected } = store.getSnapshot();
    const isCurrent = () => selected === store.getSnapshot().selected;
    if (!isAvailable) return;
    const list = await readGroupDmWorkspace<readonly GroupConversation[]>('list', null);
    if (!isCurrent()) return;
    if (list.ok) patch({ groups: list.data });
    const isThere = list.ok && list.data.some(({ id }) => id === selected);
    const thread = isThere ? await readGroupDmWorkspace<GroupThread>('read', selected) : undefined;
    if (!isCurrent()) return;
    const { error } = store.getSnapshot();
    if (!list.ok || thread?.ok === false) patch({ error: error ?? 'lookup' });
    else patch({ thread: thread?.data ?? null, error: error === 'lookup' ? null : error });
  }

  function refresh(): Promise<void> {
    isOutdated = true;
    reading ??= readWhileOutdated().finally(() => {
      reading = undefined;
    });
    return reading;
  }
  async function readWhileOutdated(): Promise<void> {
    while (isOutdated) {
      isOutdated = false;
      await readOnce();
    }
  }

  async function perform(action: () => Promise<ServiceResult>): Promise<boolean> {
    if (store.getSnapshot().isBusy) return false;
    patch({ isBusy: true, error: null });
    const answer = await action();
    patch({ isBusy: false });
    if (!answer.ok) patch({ error: answer.error.code === 'CHANNEL_EMOJI_LOCKED' ? 'emoji' : 'action' });
    await refresh();
    return answer.ok;
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    refresh,
    perform,
    start() {
      void refresh();
      return sleepWakeResumeService.onResume(() => void refresh());
    },
    watch() {
      void refresh();
      const poll = setInterval(() => {
        if (document.visibilityState === 'visible' && !store.getSnapshot().isBusy) void refresh();
      }, pollPause);
      return () => clearInterval(poll);
    },
    select(groupId) {
      if (groupId === store.getSnapshot().selected) return;
      marked = '';
      patch({ selected: groupId, thread: null, error: null });
      void refresh();
    },
    async send(body, attachments = []) {
      const { selected } = store.getSnapshot();
      if (!selected || !(body.trim() || attachments.length)) return false;
      const signature = JSON.stringify([selected, body, attachments.map(({ id }) => id)]);
      const sent = draft?.signature === signature ? draft : { signature, requestId: crypto.randomUUID() };
      draft = sent;
      const payload = { body: body.trim(), requestId: sent.requestId, ...(attachments.length && { attachments }) };
      const isDone = await perform(() => callGroupDm('send', selected, payload));
      if (isDone && draft === sent) draft = undefined;
      return isDone;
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

export const groupConversations = kept('groupConversations', () => createGroupConversations(groupOperations));
