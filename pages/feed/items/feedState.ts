import type { OtherEntry } from './feedEntry.ts';
import type { MentionFeedItem } from './mentionFeedItem.ts';

export interface FeedState {
  readonly items: readonly MentionFeedItem[];
  /** New entries that would move what the person is reading. */
  readonly waiting: readonly MentionFeedItem[];
  /** Older entries that a filter has asked for, from beyond the pages that are loaded. */
  readonly found: readonly MentionFeedItem[];
  /** What other areas tell. */
  readonly others: readonly OtherEntry[];
  /** Of that, what is new or has moved up since the person began to read. */
  readonly waitingOthers: readonly OtherEntry[];
  readonly status: 'loading' | 'ready' | 'empty' | 'error';
  /** The last look at what is new failed: what is shown may be old. */
  readonly isStale: boolean;
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
}

/** What may not move: nothing is looked at, the beginning is, or the person reads further down. */
export type FeedHold = 'nothing' | 'news' | 'everything';
