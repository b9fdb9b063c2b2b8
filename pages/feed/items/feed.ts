import { safeModeService } from '#core/recovery/safeModeService.ts';
import { createStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { type FeedItem, joinHead, joinItems } from './feedItems.ts';
import { type FeedReader, feedNews, feedReader } from './feedServices.ts';
import { createRevisions } from './loading/createRevisions.ts';

export interface FeedState {
  readonly items: readonly FeedItem[];
  /** New entries that would move what the person is reading. */
  readonly waiting: readonly FeedItem[];
  readonly status: 'loading' | 'ready' | 'empty' | 'error';
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
}

const nothing: FeedState = { items: [], waiting: [], status: 'empty', hasMore: false, isLoadingMore: false };
const pageSize = 40;
const mostSources = 200;
const newsPause = 180;

type Reason = 'change' | 'return';

/** One person's feed, from the moment they are in until they leave. */
interface Run {
  readonly userId: string;
  readonly reader: FeedReader;
  readonly signal: AbortSignal;
  readonly revisions: ReturnType<typeof createRevisions>;
  cursor: string | null;
  isReadingHead: boolean;
  isReadingSources: boolean;
  again: Reason | null;
}

/** The home feed, kept up to date. Screens read it, and say when nothing in it may move. */
export function createFeed() {
  const state = createStore(nothing);
  const change = (changes: Partial<FeedState>) => state.update(known => ({ ...known, ...changes }));
  let run: Run | undefined;
  let isHeld = false;

  async function readHead(reason: Reason): Promise<void> {
    const current = run;
    if (!current) return;
    if (current.isReadingHead) {
      current.again = current.again === 'return' ? 'return' : reason;
      return;
    }
    current.isReadingHead = true;
    const { reader, userId, signal, revisions } = current;
    const since = revisions.now();
    const page = await ask(reader.listPage({ limit: pageSize, userId, signal }));
    current.isReadingHead = false;
    if (run !== current) return;
    const { items, waiting, status } = state.getSnapshot();
    if (page) {
      const incoming = revisions.keepCurrent(page.items, since);
      const newer = revisions.keepNewer(items, since);
      if (reason === 'change' && isHeld && status === 'ready') {
        const joined = joinHead(items, waiting, incoming);
        change({ ...joined, items: joinItems(joined.items, newer) });
      } else {
        const read = new Set(items.filter(({ isUnread }) => !isUnread).map(({ messageId }) => messageId));
        const fresh = incoming.map(item => (read.has(item.messageId) ? { ...item, isUnread: false } : item));
        const next = joinItems(fresh, newer);
        current.cursor = page.nextCursor;
        state.set({ ...nothing, items: next, status: next.length ? 'ready' : 'empty', hasMore: page.hasMore });
      }
    } else if (status === 'loading') {
      change({ status: 'error' });
      pushToast(systemText('system.activityUnavailable'), 'error');
    }
    const { again } = current;
    current.again = null;
    if (again) await readHead(again);
  }

  /** Reads single entries again whose message has changed. */
  async function readSources(): Promise<void> {
    const current = run;
    if (!current || current.isReadingSources) return;
    current.isReadingSources = true;
    const { reader, userId, signal, revisions } = current;
    for (let ids = revisions.takeOutdated(mostSources); ids.length; ids = revisions.takeOutdated(mostSources)) {
      const since = revisions.now();
      const found = await ask(reader.listSources({ messageIds: ids, userId, signal }));
      if (run !== current) return;
      if (!found) {
        revisions.giveBack(ids);
        break;
      }
      const asked = new Set(ids.filter(id => !revisions.isNewer(id, since)));
      const fresh = new Map(found.map(item => [item.messageId, item]));
      const { items } = state.getSnapshot();
      const stays = ({ messageId }: FeedItem) => !asked.has(messageId) || fresh.has(messageId);
      const next = items.filter(stays).map(item => {
        const copy = asked.has(item.messageId) && fresh.get(item.messageId);
        return copy ? { ...copy, isUnread: item.isUnread && copy.isUnread, isSaved: item.isSaved } : item;
      });
      change({ items: next });
      const held = new Set(items.map(({ messageId }) => messageId));
      if (found.some(({ messageId }) => asked.has(messageId) && !held.has(messageId))) void readHead('change');
    }
    current.isReadingSources = false;
  }

  function follow({ userId, revisions }: Run, use: Shell['use']): () => void {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const refresh = (reason: Reason) => {
      void readHead(reason);
      void readSources();
    };
    const stop = use(feedNews).follow(userId, ({ isReturn, message }) => {
      if (message) revisions.note(message);
      if (message?.isDeleted) {
        const without = (items: readonly FeedItem[]) => items.filter(({ messageId }) => messageId !== message.id);
        state.update(known => ({ ...known, items: without(known.items), waiting: without(known.waiting) }));
      }
      clearTimeout(timer);
      if (isReturn) refresh('return');
      else timer = setTimeout(refresh, newsPause, 'change');
    });
    return () => {
      clearTimeout(timer);
      stop();
    };
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,

    start({ use, userId }: Pick<Shell, 'use' | 'userId'>): (() => void) | undefined {
      const reader = use(feedReader);
      if (!reader || safeModeService.getStartupState().active) return undefined;
      const ended = new AbortController();
      const idle = { cursor: null, again: null, isReadingHead: false, isReadingSources: false };
      run = { ...idle, userId, reader, signal: ended.signal, revisions: createRevisions() };
      state.set({ ...nothing, status: 'loading' });
      void readHead('return');
      const stop = follow(run, use);
      return () => {
        stop();
        ended.abort();
        run = undefined;
        state.set(nothing);
      };
    },

    /** For whoever has changed what belongs to the feed, such as by joining a community. Also tries again. */
    async refresh(): Promise<void> {
      if (state.getSnapshot().status === 'error') change({ status: 'loading' });
      await readHead('return');
    },

    /** While it is set new entries wait: the person is reading further down. */
    setHold(hold: boolean): void {
      isHeld = hold;
    },

    /** Shows the entries that wait. */
    reveal: (): void =>
      state.update(known => ({ ...known, items: joinItems(known.items, known.waiting), waiting: [] })),

    async loadMore(): Promise<void> {
      const current = run;
      const { hasMore, isLoadingMore } = state.getSnapshot();
      if (!current || !hasMore || isLoadingMore) return;
      change({ isLoadingMore: true });
      const { reader, userId, signal, revisions, cursor } = current;
      const since = revisions.now();
      const page = await ask(reader.listPage({ limit: pageSize, cursor, userId, signal }));
      // A list that has begun anew meanwhile goes on from a place of its own.
      if (run !== current || current.cursor !== cursor) return;
      if (!page) {
        change({ isLoadingMore: false });
        pushToast(systemText('system.moreActivityUnavailable'), 'error');
        return;
      }
      const { items } = state.getSnapshot();
      const joined = joinItems(items, revisions.keepCurrent(page.items, since));
      current.cursor = page.nextCursor;
      // A full list takes nothing more.
      change({ items: joined, hasMore: page.hasMore && joined.length > items.length, isLoadingMore: false });
    },

    /** For what the person does with an entry: saves it, reads it. */
    patchItem(messageId: string, changes: Partial<FeedItem>): void {
      const patch = (item: FeedItem) => (item.messageId === messageId ? { ...item, ...changes } : item);
      state.update(known => ({ ...known, items: known.items.map(patch) }));
    },
  };
}

export const feed = createFeed();

async function ask<Data>(request: Promise<ServiceResult<Data>>): Promise<Data | undefined> {
  const answer = await request.catch(() => undefined);
  return answer?.ok ? answer.data : undefined;
}
