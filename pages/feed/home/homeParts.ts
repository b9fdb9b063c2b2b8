import type { ReactNode } from 'react';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { OtherEntry } from '../items/feedEntry.ts';
import type { FeedFilter, FeedTab } from '../items/feedUiStateStore.ts';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';

/** What the parts of the home screen know of its feed. It stays the same object until something in it changes. */
export interface HomeFeed {
  /** Whether the posts have been read. Before that nobody is told that there are none. */
  readonly isRead: boolean;
  /** They couldn't be read, and are asked for again. */
  readonly hasFailed: boolean;
  /** All posts that are loaded and that the person may see, the newest first, whatever tab and filter are chosen. */
  readonly items: readonly MentionFeedItem[];
  /** What stands under the chosen tab and filter, also of other areas. */
  readonly shown: readonly (MentionFeedItem | OtherEntry)[];
  /** Where these posts stand: with channels and rights, also of communities that the person hasn't joined. */
  readonly communities: readonly WorkspaceCommunity[];
  readonly counts: {
    readonly feed: number;
    readonly following: number;
    readonly unread: number;
    /** Under the chosen tab. */
    readonly unreadHere: number;
    readonly saved: number;
  };
  readonly tab: FeedTab;
  readonly filter: FeedFilter | null;
  choose(tab: FeedTab, filter: FeedFilter | null): void;
}

interface HomePart {
  feed: HomeFeed;
}

/** Above the feed: who the reader is, and what waits for them. */
export const homeSummary = slot<Piece<HomePart>>('homeSummary');

/** Between the summary and the feed: what happens at this moment. */
export const homeBand = slot<Piece<HomePart>>('homeBand');

/** Beside the feed, in the order in which it is read. */
export const homeAside = slot<Piece<HomePart>>('homeAside');

/** In place of an empty feed: the first steps of somebody new. `otherwise` is what everybody else reads there. */
export const homeFirstSteps = slot<Piece<HomePart & { otherwise: ReactNode }>>('homeFirstSteps');
