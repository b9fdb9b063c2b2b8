import { loggingService } from '#core/logging/loggingService.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { createStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { FeedReader, MentionFeedPage } from '../../reading/feedReader.ts';
import type { OtherEntry } from '../feedEntry.ts';
import { mergePage, mergeRealtimeHead } from '../feedItems.ts';
import type { FeedHold, FeedState } from '../feedState.ts';
import type { MentionFeedItem } from '../mentionFeedItem.ts';
import { createRevisions } from './createRevisions.ts';
import { createWishes } from './createWishes.ts';
import { joinOthers, revealOthers } from './joinOthers.ts';

type Items = readonly MentionFeedItem[];

const nothing: Items = [];
const pageSize = 40;
const mostSources = 200;
const logChannel = 'mention-feed';

interface FeedPagesNeeds {
  reader: FeedReader;
  userId: string;
  /** A further page can't be had. */
  complain(): void;
}

/** The pages of the feed that are loaded, and how answers join them. */
export function createFeedPages({ reader, userId, complain }: FeedPagesNeeds) {
  const state = createStore<FeedState>({
    items: nothing,
    waiting: nothing,
    found: nothing,
    others: [],
    waitingOthers: [],
    status: 'loading',
    isStale: false,
    hasMore: false,
    isLoadingMore: false,
  });
  /** Entries that say the same stay the same, so that their cards aren't drawn again. */
  const change = (changes: Partial<FeedState>) => state.update(known => reuseKnown(known, { ...known, ...changes }));
  const changeItems = (next: (items: Items) => Items) => {
    const { items, waiting, found } = state.getSnapshot();
    change({ items: next(items), waiting: next(waiting), found: next(found) });
  };
  const revisions = createRevisions();
  const wishes = createWishes();
  let cursor: string | null = null;
  /** Where the entries that wait go on, when others lie between them and what is shown. */
  let cursorBeyondGap: string | null = null;
  let isReadingHead = false;
  let isReadingSources = false;
  let again: 'change' | 'reconnect' | null = null;
  let hold: FeedHold = 'nothing';
  /** What couldn't be brought is asked for again with the next look that succeeds. */
  const unbrought = { items: new Set<string>(), found: new Set<string>() };

  function begin(items: Items, { nextCursor, hasMore }: Omit<MentionFeedPage, 'items'>): void {
    cursor = nextCursor;
    cursorBeyondGap = null;
    change({ items, waiting: [], status: items.length ? 'ready' : 'empty', hasMore, isLoadingMore: false });
  }

  function takeHead(page: MentionFeedPage, since: number, reason: 'change' | 'reconnect'): void {
    const { items, waiting, status } = state.getSnapshot();
    const incoming = wishes.keep(revisions.keepCurrent(page.items, since));
    const isStill = hold === 'everything' || (hold === 'news' && reason === 'change');
    if (!isStill || status !== 'ready') {
      const read = new Set(items.filter(({ isUnread }) => !isUnread).map(({ messageId }) => messageId));
      const fresh = incoming.map(item => (read.has(item.messageId) ? { ...item, isUnread: false } : item));
      begin(mergePage(fresh, revisions.keepNewer([...items, ...waiting], since)), page);
    } else joinStill(page, incoming, since);
    // Of the entries further down the answer says nothing.
    const told = new Set(page.items.map(({ messageId }) => messageId));
    const { items: shown, found } = state.getSnapshot();
    revisions.doubt([...shown, ...found].filter(({ messageId }) => !told.has(messageId)));
  }

  /** Without moving what is read. */
  function joinStill(page: MentionFeedPage, incoming: Items, since: number): void {
    const { items, waiting } = state.getSnapshot();
    const known = new Set([...items, ...waiting].map(({ messageId }) => messageId));
    const hasGap = page.hasMore && !page.items.some(({ messageId }) => known.has(messageId));
    if (hasGap) cursorBeyondGap = page.nextCursor;
    const joined = mergeRealtimeHead(items, hasGap ? [] : waiting, incoming, userId);
    change({
      items: mergePage(joined.items, revisions.keepNewer(items, since)),
      waiting: mergePage(joined.waiting, revisions.keepNewer(waiting, since)),
    });
  }

  async function readHead(reason: 'change' | 'reconnect'): Promise<void> {
    if (isReadingHead) {
      again = again === 'reconnect' ? 'reconnect' : reason;
      return;
    }
    isReadingHead = true;
    const since = revisions.now();
    const page = await ask(reader.listPage({ limit: pageSize }), 'Feed realtime refresh', { reason });
    isReadingHead = false;
    if (page) {
      takeHead(page, since, reason);
      change({ isStale: false });
      const size = state.getSnapshot().items.length;
      loggingService.logInfo('Feed realtime refresh completed', { reason, ok: true, size }, logChannel);
      for (const to of ['items', 'found'] as const) await bringAgain(to);
    } else change(state.getSnapshot().status === 'loading' ? { status: 'error' } : { isStale: true });
    const next = again;
    again = null;
    await (next ? readHead(next) : readSources());
  }

  /** Reads single entries again whose message has changed. */
  async function readSources(): Promise<void> {
    if (isReadingSources) return;
    isReadingSources = true;
    for (let ids = revisions.takeOutdated(mostSources); ids.length; ids = revisions.takeOutdated(mostSources)) {
      const since = revisions.now();
      const answer = await ask(reader.listSources({ messageIds: ids }), 'Feed source refresh', { count: ids.length });
      if (!answer) {
        revisions.giveBack(ids);
        change({ isStale: true });
        break;
      }
      const asked = new Set(ids.filter(id => !revisions.isNewer(id, since)));
      const fresh = new Map(wishes.keep(answer).map(item => [item.messageId, item]));
      const { items, waiting, found } = state.getSnapshot();
      const held = new Set([...items, ...waiting, ...found].map(({ messageId }) => messageId));
      changeItems(known =>
        known.flatMap(item => {
          if (!asked.has(item.messageId)) return item;
          const copy = fresh.get(item.messageId);
          return copy ? { ...copy, isUnread: item.isUnread && copy.isUnread } : [];
        }),
      );
      if (answer.some(({ messageId }) => asked.has(messageId) && !held.has(messageId))) void readHead('change');
    }
    isReadingSources = false;
  }

  async function bringAgain(to: 'items' | 'found'): Promise<void> {
    const ids = [...unbrought[to]];
    unbrought[to].clear();
    if (ids.length) await bring(ids, to);
  }

  /** Reads entries that the loaded pages lack. */
  async function bring(messageIds: readonly string[], to: 'items' | 'found'): Promise<void> {
    const known = new Set(state.getSnapshot()[to].map(({ messageId }) => messageId));
    const missing = messageIds.filter(id => !known.has(id)).slice(0, mostSources);
    if (!missing.length) return;
    const answer = await ask(reader.listSources({ messageIds: missing }), 'Feed source refresh', {
      count: missing.length,
    });
    if (!answer) {
      for (const id of missing) unbrought[to].add(id);
      change({ isStale: true });
      return;
    }
    if (!answer.length) return;
    change({ [to]: mergePage(state.getSnapshot()[to], wishes.keep(answer)) });
    if (to === 'items') change({ status: 'ready' });
  }

  return {
    state,
    change,
    changeItems,
    revisions,
    wishes,
    readHead,
    readSources,

    setHold(next: FeedHold): void {
      hold = next;
    },

    takeOthers(told: readonly OtherEntry[]): void {
      change(hold === 'nothing' ? { others: told, waitingOthers: [] } : joinOthers(state.getSnapshot(), told));
    },

    /** Shows the entries that wait. */
    reveal(): void {
      const { items, waiting } = state.getSnapshot();
      change(revealOthers(state.getSnapshot()));
      if (cursorBeyondGap) begin(waiting, { nextCursor: cursorBeyondGap, hasMore: true });
      else change({ items: mergePage(items, waiting), waiting: [] });
    },

    async loadMore(): Promise<void> {
      const { hasMore, isLoadingMore } = state.getSnapshot();
      if (!hasMore || isLoadingMore) return;
      change({ isLoadingMore: true });
      const from = cursor;
      const since = revisions.now();
      const page = await ask(reader.listPage({ limit: pageSize, cursor: from }), 'Feed page', {});
      // A list that has begun anew meanwhile goes on from a place of its own.
      if (cursor !== from) return;
      if (!page) {
        change({ isLoadingMore: false });
        complain();
        return;
      }
      const { items } = state.getSnapshot();
      const joined = mergePage(items, wishes.keep(revisions.keepCurrent(page.items, since)));
      cursor = page.nextCursor;
      // A full list takes nothing more.
      change({ items: joined, hasMore: page.hasMore && joined.length > items.length, isLoadingMore: false });
    },

    bring,
  };
}

/** Nothing when that failed: then the log knows what. */
async function ask<Data>(
  request: Promise<ServiceResult<Data>>,
  what: string,
  fields: Readonly<Record<string, string | number>>,
): Promise<Data | undefined> {
  const answer = await request.catch(() => undefined);
  if (answer?.ok) return answer.data;
  loggingService.logWarn(`${what} ${answer ? 'failed' : 'unavailable'}`, { ...fields, ok: false }, logChannel);
  return undefined;
}
