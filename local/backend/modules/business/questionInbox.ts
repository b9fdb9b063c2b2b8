import { answeringRoles } from '#business/questions/answeringRoles.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, text, uuid } from '../../core/schema.ts';
import { findPublicBusiness } from './businesses.ts';
import { business_product_discussion_entries, compareAge, type Entry } from './discussions.ts';
import { business_product_revisions, listPublicProducts, type PublicProduct } from './products.ts';
import { answerPerson, untilSoon } from './replies.ts';
import { admitMember, asked } from './teams.ts';
import { findTicket, issueTicket } from './tickets.ts';

function describeQuestion(db: Database, businessSlug: string, { product, revision }: PublicProduct, question: Entry) {
  const answers = db(business_product_discussion_entries).where({ parent_id: question.id, state: 'published' });
  const ofBusiness = answers.filter(({ acting_as }) => acting_as === 'business').length;
  const { original_reference: originalReference } = question;
  return {
    questionId: question.id,
    questionVersion: String(question.version),
    questionText: question.text,
    createdAt: question.created_at,
    editedAt: question.edited_at,
    originalReference,
    target: { ...originalReference, revisionId: revision.id, variantId: null },
    productName: revision.content.name,
    productSlug: product.slug,
    businessSlug,
    revisionNumber: String(db(business_product_revisions).where({ product_id: product.id }).indexOf(revision) + 1),
    businessAnswerCount: String(ofBusiness),
    totalAnswerCount: String(answers.length),
    answerState: ofBusiness ? 'answered' : 'unanswered',
  };
}

/** What people ask about the products of a business, the newest first, for those who answer in its name. */
export const list_business_product_question_inbox_v1 = rpc(
  { ...asked, target_organization_id: uuid, target_state: text.null, target_cursor: text.null, target_limit: int },
  (ctx, args) => {
    admitMember(ctx, args, answeringRoles);
    const { db, me, session } = ctx;
    const { target_organization_id: organizationId, target_state: state, target_limit: limit } = args;
    if (![null, 'answered', 'unanswered'].includes(state) || limit < 1 || limit > 50) fail('INVALID_INPUT');
    const scope = ['inbox', organizationId, state, limit, me, session];
    const last = args.target_cursor === null ? undefined : findTicket<Entry>(db, args.target_cursor, scope);
    if (args.target_cursor !== null && !last) fail('INVALID_CURSOR');
    const until = Math.min(untilSoon(), last?.until ?? Number.POSITIVE_INFINITY);
    if (Date.now() >= until) fail('READ_EXPIRED');

    const business = findPublicBusiness(db, { organization_id: organizationId });
    const rest = (business ? listPublicProducts(db, business) : [])
      .flatMap(found =>
        db(business_product_discussion_entries)
          .where({ product_id: found.product.id, kind: 'question', state: 'published' })
          .map(entry => ({ entry, described: describeQuestion(db, business!.slug, found, entry) })),
      )
      .filter(({ described }) => state === null || described.answerState === state)
      .filter(({ entry }) => !last || compareAge(entry, last.details) < 0)
      .sort((one, other) => compareAge(other.entry, one.entry));
    const items = rest.slice(0, limit);
    const hasMore = rest.length > limit;
    const { created_at, id } = items.at(-1)?.entry ?? {};
    return answerPerson(
      ctx,
      'businessProductQuestionInbox',
      {
        kind: 'business_product_question_inbox',
        organizationId,
        state,
        limit,
        hasMore,
        items: items.map(({ described }) => described),
        nextCursor: hasMore ? issueTicket(db, scope, { created_at, id }, until) : null,
      },
      until,
    );
  },
);
