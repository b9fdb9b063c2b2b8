import type { ShownProduct } from '#business/product/shownProduct.ts';
import { answeringRoles } from '#business/questions/answeringRoles.ts';
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { fail, id, int, json, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { profiles } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { findPublicBusiness } from './businesses.ts';
import { business_products } from './products.ts';
import { answerPerson, untilSoon } from './replies.ts';
import { findShown, shownColumn } from './shownProducts.ts';
import { asked, checkSession, findRole } from './teams.ts';
import { findTicket, issueTicket } from './tickets.ts';

export const entryKind = oneOf('comment', 'reply', 'question', 'answer');

/** What people say about products and ask about them, and what others and the businesses say to that. */
export const business_product_discussion_entries = table({
  id,
  kind: entryKind,
  product_id: uuid.refs('business_products', 'cascade'),
  /** Of a reply its comment, of an answer its question, as it was then. */
  parent_id: uuid.null.refs('business_product_discussion_entries', 'cascade'),
  parent_version: int.null,
  /** What its author had before them. */
  original_reference: json<ShownProduct>(),
  acting_as: oneOf('user', 'business').default('user'),
  author_id: uuid.null.refs('profiles', 'set null'),
  /** Null as soon as its author has deleted it. Of what is hidden only operators see it. */
  text: text.null,
  state: oneOf('published', 'author_deleted', 'team_hidden').default('published'),
  /** How often operators have hidden or restored it. */
  moderation_version: int.default(0),
  version: int.default(1),
  created_at: now,
  edited_at: time.null,
  deleted_at: time.null,
});

export type Entry = Row<typeof business_product_discussion_entries>;
export const source = 'businessProductDiscussions';

/** Takes it away from everybody, or gives it back. */
export function moderateEntry(
  db: Database,
  { id, moderation_version: last }: Entry,
  state: 'team_hidden' | 'published',
): void {
  db(business_product_discussion_entries).update({ id }, { state, moderation_version: last + 1 });
}

const answersTo = (db: Database, { id: parent_id }: Entry) =>
  db(business_product_discussion_entries).where({ parent_id, state: 'published' });

/** What was taken back keeps its place while others have something to say to it. What operators hide takes that along. */
export const isListed = (db: Database, entry: Entry): boolean =>
  entry.state === 'published' || (entry.state === 'author_deleted' && answersTo(db, entry).length > 0);

export const mayActFor = (db: Database, organizationId: string, user: string): boolean => {
  const role = findRole(db, organizationId, user);
  return role !== undefined && answeringRoles.includes(role);
};

/** People who have fallen out don't learn each other's names here. */
function describePerson({ db, me }: Ctx, user: string | null) {
  const profile = user === null || areApart(db, user, me) ? undefined : db(profiles).get(user);
  if (!profile) return { state: 'hidden', userId: null, displayName: null, username: null };
  const { id: userId, display_name: displayName, username } = profile;
  return { state: 'visible', userId, displayName, username };
}

function describeAuthor(ctx: Ctx, entry: Entry) {
  const person = describePerson(ctx, entry.author_id);
  if (entry.acting_as === 'user') return { kind: 'user', person };
  const { organization_id } = ctx.db(business_products).need(entry.product_id);
  const organizationLabel = findPublicBusiness(ctx.db, { organization_id })?.display_name;
  return { kind: 'business', organizationId: organization_id, organizationLabel, person };
}

function describeEntry(ctx: Ctx, entry: Entry) {
  const { id, kind, parent_id: parentId, state, text } = entry;
  const answers = answersTo(ctx.db, entry);
  const count = String(answers.length);
  return {
    id,
    kind,
    productId: entry.product_id,
    rootId: parentId ?? id,
    parentId,
    version: String(entry.version),
    originalReference: entry.original_reference,
    parentVersion: entry.parent_version === null ? null : String(entry.parent_version),
    state,
    text,
    author: state === 'published' ? describeAuthor(ctx, entry) : null,
    createdAt: entry.created_at,
    editedAt: entry.edited_at,
    deletedAt: entry.deleted_at,
    ...(kind === 'comment' && { replyCount: count }),
    ...(kind === 'question' && {
      answerCount: count,
      answerState: answers.length ? 'answered' : 'unanswered',
      hasBusinessAnswer: answers.some(({ acting_as }) => acting_as === 'business'),
    }),
  };
}

function countEntries(db: Database, product_id: string) {
  const published = db(business_product_discussion_entries)
    .where({ product_id, state: 'published' })
    .filter(({ parent_id }) => !parent_id || isListed(db, db(business_product_discussion_entries).need(parent_id)));
  const count = (kind: Entry['kind']) => String(published.filter(one => one.kind === kind).length);
  return {
    scope: 'visible_product_entries',
    comments: count('comment'),
    replies: count('reply'),
    questions: count('question'),
    answers: count('answer'),
  };
}

interface Position {
  readonly created_at: string;
  readonly id: string;
}

/** Older first. */
export const compareAge = (one: Position, other: Position): number =>
  one.created_at === other.created_at
    ? Number(one.id > other.id) - Number(one.id < other.id)
    : Number(one.created_at > other.created_at) - Number(one.created_at < other.created_at);

const page = { ...asked, target: shownColumn, target_order: text, target_limit: int, target_cursor: text.null };

interface PageRequest {
  readonly target: ShownProduct;
  readonly target_order: string;
  readonly target_limit: number;
  readonly target_cursor: string | null;
}

/** A page of what was said to `parentId`, or about the product itself. */
function listEntries(ctx: Ctx, args: PageRequest, kind: Entry['kind'], parent_id: string | null, about: object) {
  const { db, me, session } = ctx;
  const { target, target_order: order, target_limit: limit, target_cursor: cursor } = args;
  findShown(ctx, target);
  if (!['newest', 'oldest'].includes(order) || limit < 1 || limit > 50) fail('INVALID_INPUT');
  const { productId: product_id } = target;
  if (parent_id !== null) findParent(db, product_id, parent_id, kind);

  const scope = [target, kind, parent_id, order, limit, me, session];
  const last = cursor === null ? undefined : findTicket<Position>(db, cursor, scope);
  if (cursor !== null && !last) fail('INVALID_CURSOR');
  // The next page counts no longer than the one before it.
  const until = Math.min(untilSoon(), last?.until ?? Number.POSITIVE_INFINITY);
  if (Date.now() >= until) fail('READ_EXPIRED');

  const direction = order === 'newest' ? -1 : 1;
  const rest = db(business_product_discussion_entries)
    .where({ product_id, kind, parent_id })
    .filter(entry => isListed(db, entry) && (!last || compareAge(entry, last.details) * direction > 0))
    .sort((one, other) => compareAge(one, other) * direction);
  const items = rest.slice(0, limit);
  const hasMore = rest.length > limit;
  const { created_at, id } = items.at(-1) ?? {};
  return answerPerson(
    ctx,
    source,
    {
      target,
      order,
      limit,
      counts: countEntries(db, product_id),
      ...about,
      hasMore,
      nextCursor: hasMore ? issueTicket(db, scope, { created_at, id }, until) : null,
      items: items.map(entry => describeEntry(ctx, entry)),
    },
    until,
  );
}

/** What a reply or an answer is to. */
export function findParent(db: Database, product_id: string, id: string, kind: Entry['kind']): Entry {
  const parentKind = ({ reply: 'comment', answer: 'question' } as const)[kind as string];
  const parent = parentKind && db(business_product_discussion_entries).find({ id, product_id, kind: parentKind });
  return parent && isListed(db, parent) ? parent : fail('PARENT_UNAVAILABLE');
}

/** Without it nobody reads what others have written about a product. */
export const list_business_product_comments_v1 = beyond(
  rpc(
    { ...page, target_parent_comment_id: uuid.null },
    (ctx, { target_parent_comment_id: parentCommentId, ...args }) => {
      checkSession(ctx, args);
      const kind = parentCommentId === null ? 'comment' : 'reply';
      return listEntries(ctx, args, kind, parentCommentId, { kind: 'discussion_comments', parentCommentId });
    },
  ),
);

/** Without it nobody reads what others have written about a product. */
export const list_business_product_questions_v1 = beyond(
  rpc(page, (ctx, args) => {
    checkSession(ctx, args);
    return listEntries(ctx, args, 'question', null, { kind: 'discussion_questions' });
  }),
);

/** Without it nobody reads what others have written about a product. */
export const list_business_product_answers_v1 = beyond(
  rpc({ ...page, target_question_id: uuid }, (ctx, { target_question_id: questionId, ...args }) => {
    checkSession(ctx, args);
    return listEntries(ctx, args, 'answer', questionId, { kind: 'discussion_answers', questionId });
  }),
);
