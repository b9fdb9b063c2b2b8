import type { MessageExtras, WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import type { MessageReaction } from '#chat/messages/channelMessage.ts';
import type { FeedEntry } from './feedEntry.ts';

/** What somebody has said below a post of the home feed; the channel doesn't show it. */
export interface FeedComment {
  readonly id: string;
  readonly authorId: string;
  readonly body: string;
  readonly createdAt: string;
}

/** A channel's message as the home feed lists it. */
export interface MentionFeedItem extends FeedEntry, Pick<MessageExtras, 'poll' | 'sharedEvent'> {
  /** "mention-" and the message's id. */
  readonly id: string;
  readonly source: 'following' | 'popular_feed';
  readonly channelId: string;
  readonly messageId: string;
  /** Whether it carries a poll or an event couldn't be read. */
  readonly lacksExtras?: true;
  /** Its place in the channel. */
  readonly sequence?: number;
  readonly title?: string | undefined;
  readonly body: string;
  readonly editedAt?: string | undefined;
  readonly attachments: readonly WorkspaceAttachment[];
  /** The most frequent first. */
  readonly reactions: readonly MessageReaction[];
  readonly viewCount: number;
  readonly commentCount: number;
  readonly commenterIds: readonly string[];
  /** The latest two. */
  readonly commentPreview: readonly FeedComment[];
  readonly popularityScore: number;
}
