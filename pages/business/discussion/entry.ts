import {
  count,
  flag,
  id,
  instant,
  one,
  optional,
  record,
  text,
  type ValueOf,
  version,
} from '#core/values/replyFields.ts';
import { shownProduct } from '../product/shownProduct.ts';
import { longestEntry } from './entryText.ts';

export const entryKind = one('comment', 'reply', 'question', 'answer');
export type EntryKind = ValueOf<typeof entryKind>;

/** Below a product people ask on the one side and tell on the other. */
export type TalkSide = 'questions' | 'comments';

const person = record({
  /** `visible`, or why nobody learns who it is. */
  state: text(40),
  userId: optional(id),
  displayName: optional(text(240)),
});

const author = record({
  kind: one('user', 'business'),
  /** Who has written it, also for a business. */
  person,
  organizationId: optional(id),
  organizationLabel: optional(text(240)),
});

/** What somebody has said about a product, asked about it, or said to that. */
export const discussionEntry = record({
  id,
  kind: entryKind,
  productId: id,
  parentId: optional(id),
  version,
  originalReference: shownProduct,
  state: one('published', 'author_deleted', 'team_hidden'),
  /** Both only while it is published. */
  text: optional(text(2 * longestEntry)),
  author: optional(author),
  createdAt: instant,
  editedAt: optional(instant),
  replyCount: optional(count),
  answerCount: optional(count),
  hasBusinessAnswer: optional(flag),
});

export type DiscussionEntry = ValueOf<typeof discussionEntry>;
export type EntryAuthor = NonNullable<DiscussionEntry['author']>;
