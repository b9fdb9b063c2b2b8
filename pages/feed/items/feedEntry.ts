import type { ComponentType } from 'react';
import type { Shell } from '#shell/kernel/shell.ts';
import { slot } from '#shell/kernel/slot.ts';

/** What stands in the home feed by its time. Posts are entries, and so is what other areas tell there. */
export interface FeedEntry {
  /** Its own in the whole feed. */
  readonly id: string;
  readonly communityId: string;
  /** Whoever follows one of these people finds it. */
  readonly authorId: string;
  readonly mentionedUserIds: readonly string[];
  readonly createdAt: string;
  readonly isUnread: boolean;
  readonly isSaved: boolean;
}

export const timeOf = ({ createdAt }: Pick<FeedEntry, 'createdAt'>): number => Date.parse(createdAt);

export interface OtherEntry extends FeedEntry {
  readonly kind: 'radio' | 'podcast';
  /** Knows by the entry's id what to show. */
  readonly Card: ComponentType<{ id: string }>;
}

/**
 * Tells what an area has for the feed, and again whenever that has changed, until the answer is called. It begins when
 * somebody looks at home, and no post waits for it.
 */
type FeedSource = (shell: Shell, tell: (entries: readonly OtherEntry[]) => void) => Promise<() => void>;

export const feedSources = slot<FeedSource>('feedSources');
