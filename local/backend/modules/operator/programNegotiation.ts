/*
 * Settles the commercial terms of a partner application between operators and the applicant.
 * Offers are rows numbered per application, and both sides accept the current one by its id and
 * digest. Operator writes run through answerOperator and then change, whose callback checks the
 * status, writes the offer and ends in advance; the applicant's acceptance calls accept directly.
 * The second acceptance moves the application from negotiating to terms_agreed, and reopening
 * moves it back and withdraws the offer.
 */
import { offerTerms } from '#operator/programs/programRecords.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { readGiven } from '../../core/readGiven.ts';
import { currentTime, fail, id, int, json, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { fingerprint } from '../../core/secrets.ts';
import { tellApplicant } from '../creator/tellApplicant.ts';
import {
  advance,
  applying,
  type Economics,
  findOwn,
  type ProgramApplication,
  type ProgramEvent,
} from './programApplications.ts';
import {
  answerOperator,
  asking,
  change,
  describeProgram,
  findProgram,
  listQueue,
  page,
  receiptOf,
  writing,
} from './programReview.ts';

type OfferContent = Economics & { validUntil: string };

/** What one side has proposed to the other. The last one counts, until it is taken back. */
export const program_offers = table({
  id,
  application_id: uuid.refs('program_applications', 'cascade'),
  version: int,
  proposed_by: oneOf('applicant', 'zuvan'),
  content: json<OfferContent>(),
  digest: text,
  created_at: now,
  applicant_accepted_at: time.null,
  zuvan_accepted_at: time.null,
  reopened_at: time.null,
});
type Offer = Row<typeof program_offers>;
type Party = Offer['proposed_by'];

/**
 * Looks at the last row alone. If offer 3 was reopened, offer 2 does not become current again: the
 * result is undefined until a new offer is made. It is undefined as well when there are no offers.
 */
export const currentOfferOf = (db: Database, application_id: string): Offer | undefined => {
  const last = db(program_offers).where({ application_id }).at(-1);
  return last?.reopened_at === null ? last : undefined;
};

/**
 * An offer has expired at the very moment of validUntil. A date that cannot be parsed would
 * compare as false here, so requireOffer has to refuse it before it is stored.
 */
const isExpired = ({ content }: Offer) => Date.parse(content.validUntil) <= Date.now();

const describeOffer = (offer: Offer) => ({
  id: offer.id,
  version: offer.version,
  digest: offer.digest,
  proposedBy: offer.proposed_by,
  createdAt: offer.created_at,
  economicContent: offer.content,
  acceptances: (['applicant', 'zuvan'] as const).flatMap(party => {
    // The column name is built from the party, so the values of proposed_by and the names of the
    // acceptance columns have to stay in step.
    const acceptedAt = offer[`${party}_accepted_at`];
    return acceptedAt === null ? [] : [{ party, acceptedAt }];
  }),
});

function describeNegotiation(db: Database, application: ProgramApplication) {
  const offer = currentOfferOf(db, application.id);
  const isOpen = application.status === 'negotiating';
  // This is about the operator's side: an acceptance by the applicant does not turn it off, one by
  // zuvan does. accept checks the same conditions again when the call comes.
  const canAccept = isOpen && offer !== undefined && offer.zuvan_accepted_at === null && !isExpired(offer);
  return {
    ...describeProgram(db, application),
    commercial: {
      offers: db(program_offers).where({ application_id: application.id }).map(describeOffer),
      currentOffer: offer ? describeOffer(offer) : null,
      capabilities: { canOffer: isOpen, canAccept, canReopen: application.status === 'terms_agreed' },
    },
  };
}

const permission = 'programs.negotiate';

export const list_root_program_negotiation_queue_v1 = rpc({ ...asking, ...page }, (ctx, args) =>
  answerOperator(ctx, args, 'negotiationQueue', permission, () =>
    listQueue(ctx.db, ['negotiating', 'terms_agreed'], args.target_after_id, args.target_limit),
  ),
);

export const get_root_program_negotiation_v1 = rpc({ ...asking, target_application_id: uuid }, (ctx, args) =>
  answerOperator(ctx, args, 'negotiationDetail', permission, () =>
    describeNegotiation(ctx.db, findProgram(ctx.db, args.target_application_id)),
  ),
);

/**
 * Reads the application again, because the change has altered it. For a repeated request the
 * receipt is that of the first time, while the application is shown as it stands now.
 */
const answerChange = (db: Database, event: ProgramEvent) => ({
  application: describeNegotiation(db, findProgram(db, event.application_id)),
  receipt: receiptOf(event),
  outcome: 'committed',
});

/**
 * Spreading counts code points, so an emoji made of two UTF-16 units counts as one. White space
 * alone is refused.
 */
const isText = (value: string) => value.trim() !== '' && [...value].length <= 4_000;

function requireOffer(content: OfferContent): void {
  const { scope, servicePeriod, pricingDescription, validUntil } =
    readGiven(offerTerms, content) ?? fail('VALIDATION_ERROR', 'PT422');
  // A date that cannot be parsed gives NaN, which makes its comparison false and so refuses the
  // offer. A period that ends when it starts is refused too.
  const isWhole =
    Date.parse(servicePeriod.endAt) > Date.parse(servicePeriod.startAt) &&
    Date.parse(validUntil) > Date.now() &&
    isText(scope) &&
    isText(pricingDescription);
  if (!isWhole) fail('VALIDATION_ERROR', 'PT422');
}

export const create_root_program_offer_v1 = rpc({ ...writing, target_offer: json<OfferContent>() }, (ctx, args) =>
  answerOperator(ctx, args, 'createOffer', permission, () => {
    const { db } = ctx;
    const event = change(ctx, permission, args, (known, keep) => {
      const content = args.target_offer;
      requireOffer(content);
      if (known.status !== 'negotiating') fail('INVALID_TRANSITION', 'PT409');
      // Counts reopened and expired offers too, so a number is not used twice: after offers 1 and
      // 2 the next is 3.
      const version = db(program_offers).where({ application_id: known.id }).length + 1;
      // The version is part of what is fingerprinted, so an acceptance is tied to one offer even
      // if the same content is offered again.
      const digest = fingerprint(JSON.stringify([version, content]));
      // Proposing is not accepting. No acceptance time is set, so zuvan has to accept its own
      // offer as well before the terms are agreed.
      db(program_offers).insert({ application_id: known.id, version, proposed_by: 'zuvan', content, digest });
      tellApplicant(db, { user_id: known.user_id, program: 'partner', news: 'offered', application_id: known.id });
      return advance(db, known, { status: 'negotiating', event_type: 'OFFER_CREATED', ...keep });
    });
    return answerChange(db, event);
  }),
);

/** The terms are agreed once both have accepted the same offer. */
function accept(
  db: Database,
  known: ProgramApplication,
  party: Party,
  wanted: { target_offer_id: string; target_offer_digest: string | null },
  keep: Partial<ProgramEvent>,
): ProgramEvent {
  if (known.status !== 'negotiating') fail('INVALID_TRANSITION', 'PT409');
  const offer = currentOfferOf(db, known.id);
  // Whoever accepts has to name exactly the offer they saw. Without a current offer the id does
  // not match either, so that case also ends in OFFER_SUPERSEDED.
  if (offer?.id !== wanted.target_offer_id || offer.digest !== wanted.target_offer_digest) {
    return fail('OFFER_SUPERSEDED', 'PT409');
  }
  if (isExpired(offer)) fail('OFFER_EXPIRED', 'PT409');
  if (offer[`${party}_accepted_at`] !== null) fail('INVALID_TRANSITION', 'PT409');
  const [accepted] = db(program_offers).update({ id: offer.id }, { [`${party}_accepted_at`]: currentTime() });
  // Judged on the updated row, since the offer read earlier lacks the time just written. If the
  // applicant accepted before and zuvan accepts now, both times are set and the terms are agreed;
  // after a first acceptance the status stays negotiating.
  const isAgreed = accepted!.applicant_accepted_at !== null && accepted!.zuvan_accepted_at !== null;
  if (isAgreed) {
    tellApplicant(db, { user_id: known.user_id, program: 'partner', news: 'agreed', application_id: known.id });
  }
  return advance(db, known, {
    ...(isAgreed
      ? ({ status: 'terms_agreed', event_type: 'TERMS_AGREED' } as const)
      : ({ status: 'negotiating', event_type: 'OFFER_ACCEPTED' } as const)),
    ...keep,
  });
}

const offered = { target_offer_id: uuid, target_offer_digest: text.null };

export const accept_root_program_offer_v1 = rpc({ ...writing, ...offered }, (ctx, args) =>
  answerOperator(ctx, args, 'acceptOffer', permission, () =>
    answerChange(
      ctx.db,
      change(ctx, permission, args, (known, keep) => accept(ctx.db, known, 'zuvan', args, keep)),
    ),
  ),
);

/** The applicant's own answer, which they give on the account site. */
export const accept_program_offer = rpc(
  { ...applying, ...offered, target_step_up_challenge_id: uuid.null },
  ({ db, me: user_id }, args) => {
    const known = findOwn(db, user_id, args);
    // Only the actor is handed on, without the key and request that change supplies. Sending the
    // same acceptance again is therefore refused by accept, not answered from the earlier event.
    accept(db, known, 'applicant', args, { actor_id: user_id });
    return describeNegotiation(db, findProgram(db, known.id));
  },
);

export const reopen_root_program_terms_v1 = rpc({ ...writing, target_reason: text.null }, (ctx, args) =>
  answerOperator(ctx, args, 'reopenTerms', permission, () => {
    const { db } = ctx;
    const event = change(ctx, permission, args, (known, keep) => {
      const reason = args.target_reason ?? '';
      if (!reason.trim() || [...reason].length > 2_000) fail('VALIDATION_ERROR', 'PT422');
      if (known.status !== 'terms_agreed') fail('INVALID_TRANSITION', 'PT409');
      // Marks each offer of this application that is not yet marked, including superseded ones.
      // With offers 1 and 2 both unmarked, both get the time, currentOfferOf gives undefined, and
      // a new offer is needed before anyone can accept.
      db(program_offers).update({ application_id: known.id, reopened_at: null }, { reopened_at: currentTime() });
      tellApplicant(db, { user_id: known.user_id, program: 'partner', news: 'offered', application_id: known.id });
      return advance(db, known, {
        status: 'negotiating',
        event_type: 'TERMS_REOPENED',
        public_reason: reason,
        ...keep,
      });
    });
    return answerChange(db, event);
  }),
);
