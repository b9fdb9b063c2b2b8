import type { PlainResult } from '#core/values/plainResult.ts';
import type { ForumTag } from './forumTags.ts';

export interface ForumPost {
  readonly id: string;
  readonly communityId: string;
  readonly channelId: string;
  readonly parentMessageId: string;
  readonly threadId: string;
  readonly title: string;
  readonly body: string;
  readonly authorId: string;
  readonly tags: readonly string[];
  readonly replyCount: number;
  /** The newest reply, else the post itself. */
  readonly lastActivityAt: string;
  readonly createdAt: string;
  /** A resolved post takes no replies. */
  readonly status: 'open' | 'resolved';
}

export interface ForumQuery {
  readonly communityId: string;
  readonly channelId: string;
  readonly query?: string;
}

export interface NewForumPost {
  readonly communityId: string;
  readonly channelId: string;
  readonly title: string;
  readonly body: string;
  readonly tags: readonly ForumTag[];
  readonly authorId: string;
}

export interface ForumPostService {
  listPosts(query: ForumQuery): Promise<PlainResult<readonly ForumPost[]>>;
  /** Leaves nothing behind when it fails, and posts once however often it is tried. */
  createPost(post: NewForumPost, canCreate: boolean): Promise<PlainResult<ForumPost>>;
}

export declare const forumPostService: ForumPostService;
