/*
 * Creates, edits and deletes entries in the discussion below a product. Creating and editing take
 * two steps: a context call checks the wish and issues a ticket for it, and the write must present
 * that ticket's digest before it expires, whereupon the wish is checked once more. Deleting needs
 * no ticket, only the expected version. The three writes run through `write`, which checks the
 * session, hands the work to `writeOnce` under the request id and answers with a receipt. Edits
 * and deletions raise the entry's version, which is how stale requests are noticed.
 */
import { longestEntry, validateDiscussionText } from '#business/discussion/entryText.ts';
import type { ShownProduct } from '#business/product/shownProduct.ts';
import { beyond } from '../../core/beyond.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, oneOf, text, uuid } from '../../core/schema.ts';
import { tellOfEntry } from './discussionNotices.ts';
import {
  business_product_discussion_entries,
  type Entry,
  entryKind,
  findParent,
  mayActFor,
  source,
} from './discussions.ts';
import { business_products } from './products.ts';
import { answerPerson, untilSoon } from './replies.ts';
import { findShown, shownColumn } from './shownProducts.ts';
import { asked, checkSession } from './teams.ts';
import { findTicket, issueTicket } from './tickets.ts';
import { writeOnce } from './writeOnce.ts';

const role = oneOf('user', 'business');

/**
 * The context call and the later write each build one of these, and they must agree for the ticket
 * to be found. For a creation `entryId` and `version` are both null, for an edit both are set.
 */
interface Wish {
  readonly target: ShownProduct;
  readonly operation: 'create' | 'edit';
  readonly kind: Entry['kind'];
  readonly entryId: string | null;
  readonly parentId: string | null;
  readonly actingAs: Entry['acting_as'];
  /** Versions travel as texts. */
  readonly version: string | null;
}

/**
 * What somebody wrote as a user belongs to its author alone. What was written for a business can
 * be managed by whoever may act for that business now, even if another member wrote it.
 */
function mayManage({ db, me }: Ctx, { acting_as, author_id, product_id }: Entry): boolean {
  if (acting_as === 'user') return author_id === me;
  return mayActFor(db, db(business_products).need(product_id).organization_id, me);
}

/** Raises unless somebody may write just this, now. */
function checkWish(ctx: Ctx, { operation, kind, entryId, parentId, actingAs, version, target }: Wish) {
  const { db, me } = ctx;
  const { business } = findShown(ctx, target);
  const isAnswer = kind === 'reply' || kind === 'answer';
  const isEdit = operation === 'edit';
  // Comments and questions are written as a user; a business only replies and answers.
  if (!isAnswer && actingAs === 'business') fail('INVALID_INPUT');
  if (actingAs === 'business' && !mayActFor(db, business.organization_id, me)) fail('FORBIDDEN', '42501');
  // Each comparison fails when a value is present without an edit or absent in one. An edit with
  // an id but no version passes the first and fails the second.
  if ((entryId !== null) !== isEdit || (version !== null) !== isEdit) fail('INVALID_INPUT');

  // Replies and answers need a parent, comments and questions must not have one.
  if ((parentId !== null) !== isAnswer) fail('PARENT_UNAVAILABLE');
  const parent = parentId === null ? undefined : findParent(db, target.productId, parentId, kind);
  // `findParent` also accepts a parent its author has deleted while published answers remain below
  // it. Nothing new may be added there, but what already stands there can still be edited.
  if (!isEdit && parent && parent.state !== 'published') fail('PARENT_UNAVAILABLE');
  // A reply or answer takes over the reference of its parent, so a whole thread refers to the same
  // state of the product. A comment or question starts from what its author has on show.
  const context = { business, parent, original: parent?.original_reference ?? target };
  if (entryId === null) return context;

  // The parent and the role are part of the search, so a wish that misstates either finds no
  // entry.
  const wanted = { id: entryId, kind, product_id: target.productId, parent_id: parentId, acting_as: actingAs };
  const entry = db(business_product_discussion_entries).find(wanted);
  // Somebody who may not manage the entry gets the same answer as if it didn't exist, and learns
  // nothing of its state or version.
  if (!entry || !mayManage(ctx, entry)) return fail('ENTRY_UNAVAILABLE');
  if (entry.state !== 'published') fail('ENTRY_DELETED');
  if (String(entry.version) !== version) fail('VERSION_CONFLICT');
  // An edit leaves the entry with the reference it was written under, not the one on show now.
  return { ...context, original: entry.original_reference };
}

/** For what a context is good: a change of its own kind, by whoever was given it. */
const scopeOf = ({ me, session }: Ctx, { version: _, target, ...wish }: Wish) => [
  'write',
  me,
  session,
  wish.operation,
  wish.kind,
  wish.entryId,
  wish.parentId,
  wish.actingAs,
  target,
];

const context = {
  ...asked,
  target: shownColumn,
  target_operation: oneOf('create', 'edit'),
  target_entry_kind: entryKind,
  target_entry_id: uuid.null,
  target_parent_id: uuid.null,
  target_acting_as: role,
  target_expected_version: text.null,
};

/** Whether somebody may write something below a product. Whoever does shows that they have asked. */
export const get_business_product_discussion_context_v1 = rpc(context, (ctx, args) => {
  checkSession(ctx, args);
  const { target_operation: operation, target_entry_kind: entryKind, target_entry_id: entryId } = args;
  const { target_parent_id: parentId, target_acting_as: actingAs, target_expected_version: entryVersion } = args;
  // Must come out like the wish built by the write, apart from `version`, which the ticket's scope
  // leaves out.
  const wish = { target: args.target, operation, kind: entryKind, entryId, parentId, actingAs, version: entryVersion };
  const { business, parent, original } = checkWish(ctx, wish);
  // Kept in the ticket's details as well, so that the write can tell whether the parent has
  // changed in between.
  const parentVersion = parent ? String(parent.version) : null;
  const until = untilSoon();
  const data = {
    kind: 'discussion_context',
    contract: 'business_product_discussions_v1',
    target: args.target,
    originalReference: original,
    operation,
    entryKind,
    entryId,
    entryVersion,
    parentId,
    parentVersion,
    actingAs,
    organizationId: business.organization_id,
    contextDigest: issueTicket(ctx.db, scopeOf(ctx, wish), { parentVersion }, until),
    limits: { textMin: 1, textMax: longestEntry },
  };
  return answerPerson(ctx, source, data, until);
});

interface Request {
  readonly expected_subject_id: string;
  readonly expected_session_id: string;
  readonly target_request_id: string;
}

/** Answers what was done, and how the entry stands by now. */
function write(ctx: Ctx, operation: string, args: Request, perform: () => Entry) {
  // Runs outside `writeOnce`, so repeated requests have to pass it too.
  checkSession(ctx, args);
  const { applied, outboxEventId } = writeOnce(ctx, args, () => {
    const { id: entryId, kind: entryKind, version } = perform();
    const entry = { entryId, entryKind, version: String(version) };
    return {
      applied: { requestId: args.target_request_id, ...entry, operation, createdAt: currentTime() },
      outboxEventId: crypto.randomUUID(),
    };
  });
  // Read separately from `applied`, as the two can differ: a repeated creation may report version
  // "1" as applied while the entry stands at "2" after an edit.
  const now = ctx.db(business_product_discussion_entries).need(applied.entryId);
  const current = { state: now.state, version: String(now.version) };
  return answerPerson(ctx, source, { kind: 'discussion_receipt', applied, current, outboxEventId });
}

/** Raises unless somebody has asked for just this a moment ago, and still may. */
function takeContext(ctx: Ctx, wish: Wish, contextDigest: string) {
  // Found only if person, session and wish equal those the digest was issued for.
  const ticket = findTicket<{ readonly parentVersion: string | null }>(ctx.db, contextDigest, scopeOf(ctx, wish));
  if (!ticket) return fail('CONTEXT_STALE');
  if (Date.now() >= ticket.until) fail('READ_EXPIRED');
  // A ticket proves only that the wish was allowed when it was issued. Roles, states and versions
  // may have changed since, so everything is checked again.
  const checked = checkWish(ctx, wish);
  const { parent } = checked;
  // If the parent was edited in the meantime, the author would be answering words they haven't
  // seen. Entries without a parent skip this.
  if (parent && String(parent.version) !== ticket.details.parentVersion) fail('PARENT_UNAVAILABLE');
  return checked;
}

const writing = {
  ...asked,
  target: shownColumn,
  target_entry_kind: entryKind,
  expected_context_digest: text,
  target_text: text,
  target_request_id: uuid,
};

export const create_business_product_discussion_entry_v1 = rpc(
  { ...writing, target_parent_id: uuid.null, target_acting_as: role },
  (ctx, args) =>
    write(ctx, 'create', args, () => {
      const { target, target_entry_kind: kind, target_parent_id: parentId, target_acting_as: actingAs } = args;
      const words = validateDiscussionText(args.target_text) ?? fail('INVALID_INPUT');
      // The nulls match what the context call demands for a creation; other values would miss the
      // ticket.
      const wish = { target, operation: 'create', kind, entryId: null, parentId, actingAs, version: null } as const;
      const { parent, original } = takeContext(ctx, wish, args.expected_context_digest);
      // Version, state and creation time come from the table's defaults, so an entry starts out
      // published at version 1.
      const entry = ctx.db(business_product_discussion_entries).insert({
        kind,
        product_id: target.productId,
        parent_id: parentId,
        parent_version: parent?.version ?? null,
        original_reference: original,
        acting_as: actingAs,
        author_id: ctx.me,
        text: words,
      });
      // Inside the callback, so that notices go out with the creation itself and not when
      // `writeOnce` skips it.
      tellOfEntry(ctx, entry, parent);
      return entry;
    }),
);

/** Without it nobody changes what they have written about a product. */
export const edit_business_product_discussion_entry_v1 = beyond(
  rpc({ ...writing, target_entry_id: uuid, target_expected_version: text }, (ctx, args) =>
    write(ctx, 'edit', args, () => {
      const { target, target_entry_kind: kind, target_entry_id: entryId, target_expected_version: version } = args;
      const words = validateDiscussionText(args.target_text) ?? fail('INVALID_INPUT');
      // Parent and role are taken from the stored entry, since the edit call doesn't accept them.
      // The context must have been asked for with the same two.
      const entry = ctx.db(business_product_discussion_entries).get(entryId) ?? fail('CONTEXT_STALE');
      const { parent_id: parentId, acting_as: actingAs } = entry;
      const wish = { target, operation: 'edit', kind, entryId, parentId, actingAs, version } as const;
      takeContext(ctx, wish, args.expected_context_digest);
      return change(ctx, entry, { text: words, edited_at: currentTime() });
    }),
  ),
);

/** Without it nobody takes back what they have written about a product. */
export const delete_business_product_discussion_entry_v1 = beyond(
  rpc(
    {
      ...asked,
      target_entry_kind: entryKind,
      target_entry_id: uuid,
      target_expected_version: text,
      target_request_id: uuid,
    },
    (ctx, args) =>
      write(ctx, 'delete', args, () => {
        const { target_entry_id: id, target_entry_kind: kind } = args;
        const entry = ctx.db(business_product_discussion_entries).find({ id, kind });
        // A missing entry and somebody else's entry get the same answer.
        if (!entry || !mayManage(ctx, entry)) return fail('FORBIDDEN', '42501');
        // Compared before the state. Deleting version 2 makes it 3, so a new request that still
        // expects 2 gets a conflict, and one that expects 3 learns that the entry is deleted.
        if (String(entry.version) !== args.target_expected_version) fail('VERSION_CONFLICT');
        if (entry.state !== 'published') fail('ENTRY_DELETED');
        // The row stays, so that answers below it keep their parent; only its text goes.
        return change(ctx, entry, { state: 'author_deleted', text: null, deleted_at: currentTime() });
      }),
  ),
);

/**
 * The version is set after the spread, so `changes` can't override it: an entry read at 4 is
 * stored at 5. The id matches a single row, which the callers have just read, so the first result
 * is the changed entry.
 */
function change({ db }: Ctx, { id, version }: Entry, changes: Partial<Entry>): Entry {
  const [changed] = db(business_product_discussion_entries).update({ id }, { ...changes, version: version + 1 });
  return changed!;
}
