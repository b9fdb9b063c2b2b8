import type { ServiceResult } from '#core/values/serviceResult.ts';
import { service } from '#shell/kernel/service.ts';
import type { MentionFeedItem } from './mentionFeedItem.ts';

export interface FeedPage {
  readonly items: readonly MentionFeedItem[];
  readonly hasMore: boolean;
  readonly nextCursor: string | null;
}

/** Provided by the home feed. */
export interface FeedReader {
  listPage(query: { limit: number; cursor?: string | null }): Promise<ServiceResult<FeedPage>>;
  /** The entries as they are now of at most 200 messages; those that have left the feed are absent. */
  listSources(query: { messageIds: readonly string[] }): Promise<ServiceResult<readonly MentionFeedItem[]>>;
}

export const feedReader = service<FeedReader | null>('feedReader', null);
