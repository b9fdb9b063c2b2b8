import type { MentionFeedItem } from './mentionFeedItem.ts';

/** For tests. The higher the number, the newer the item. */
export const sampleFeedItem = (number: number, changes: Partial<MentionFeedItem> = {}): MentionFeedItem => ({
  id: `mention-m${number}`,
  source: 'popular_feed',
  communityId: 'sky',
  channelId: 'stars',
  messageId: `m${number}`,
  authorId: 'ada',
  mentionedUserIds: [],
  body: `Post ${number}`,
  createdAt: new Date(number * 60_000).toISOString(),
  attachments: [],
  reactions: [],
  viewCount: 0,
  commentCount: 0,
  commenterIds: [],
  commentPreview: [],
  popularityScore: 0,
  isUnread: true,
  isSaved: false,
  ...changes,
});
