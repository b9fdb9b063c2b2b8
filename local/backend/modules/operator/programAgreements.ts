/*
 * Draws up agreements, tells how far they are and takes the applicant's acceptance. `draw` fills a
 * template with the applicant's latest name and the current offer and stores the result as a new
 * version. No stage is stored with an agreement: `stateOf` works it out from its times. `identify`
 * names the text that was read, and `findRead` compares those same values before anything is
 * decided.
 */
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, id, int, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { fingerprint } from '../../core/secrets.ts';
import { findTemplate, writeAgreement } from './agreementTemplates.ts';
import { advance, applying, findOwn, type ProgramApplication, snapshotsOf } from './programApplications.ts';
import { currentOfferOf } from './programNegotiation.ts';

/** What is to be signed with an applicant. The last one counts, unless it was closed. */
export const program_agreements = table({
  id,
  application_id: uuid.refs('program_applications', 'cascade'),
  template_id: uuid,
  version: int,
  content: text,
  created_at: now,
  approved_at: time.null,
  closed_at: time.null,
  accepted_at: time.null,
});
type Agreement = Row<typeof program_agreements>;

/** In milliseconds: nobody writes an agreement at once. */
const duration = 1_000;

export function agreementOf(db: Database, application_id: string): Agreement | undefined {
  const last = db(program_agreements).where({ application_id }).at(-1);
  // A closed last agreement doesn't bring back an earlier one: with version 1 open and version 2
  // closed, the answer is undefined, just as with no agreement at all.
  return last?.closed_at === null ? last : undefined;
}

/**
 * The checks run in the order of the stages. An agreement created 400 ms ago is 'draft_queued'
 * whatever its other times say; from 1,000 ms on, approval and then acceptance decide.
 */
export function stateOf(agreement: Agreement | undefined) {
  if (!agreement) return 'not_started';
  if (Date.parse(agreement.created_at) + duration > Date.now()) return 'draft_queued';
  if (agreement.approved_at === null) return 'awaiting_human_approval';
  return agreement.accepted_at === null ? 'awaiting_acceptance' : 'accepted_pending_activation';
}

/** By which an answer names exactly what was read. */
export const identify = ({ id, version, content }: Agreement) => {
  // Covers the text alone, so two versions with the same wording share it. The context digest,
  // made from id and version, tells them apart.
  const digest = fingerprint(content);
  return {
    id,
    version,
    digest,
    byteSha256: digest,
    contextDigest: fingerprint(`${id}:${version}`),
    locale: 'en',
    synthetic: true,
  };
};

export function draw(db: Database, known: ProgramApplication, template_id: string): Agreement {
  // Closed agreements count too, so numbers aren't used again: after two agreements the next is
  // version 3.
  const version = db(program_agreements).where({ application_id: known.id }).length + 1;
  const offer = currentOfferOf(db, known.id) ?? fail('TERMS_CHANGED', 'PT409');
  const { displayName } = snapshotsOf(db, known.id).at(-1)!.content;
  const content = writeAgreement(findTemplate(template_id), displayName, offer.content);
  return db(program_agreements).insert({ application_id: known.id, template_id, version, content });
}

const read = { target_document_id: uuid, target_document_version: int, target_document_digest: text.null };
/**
 * The digests may be sent as null, but `findRead` compares strictly, so null never matches and is
 * refused as superseded.
 */
export const exactly = { ...read, target_context_digest: text.null };

/** Only what was read can be decided about, to the letter. */
export function findRead(db: Database, { id }: ProgramApplication, args: { [Name in keyof typeof exactly]: unknown }) {
  const agreement = agreementOf(db, id) ?? fail('CONTRACT_DOCUMENT_UNAVAILABLE', 'PT409');
  const { version, digest, contextDigest } = identify(agreement);
  const isSame =
    agreement.id === args.target_document_id &&
    version === args.target_document_version &&
    digest === args.target_document_digest &&
    contextDigest === args.target_context_digest;
  return isSame ? agreement : fail('CONTRACT_DOCUMENT_SUPERSEDED', 'PT409');
}

/** The last word is the applicant's. */
export const accept_program_contract = rpc(
  {
    ...applying,
    ...exactly,
    target_approval_id: uuid,
    target_document_locale: text,
    target_ui_locale: text,
    target_explicit_acceptance: bool,
  },
  ({ db, me: user_id }, args) => {
    // Acceptance raises the revision, so the same call sent a second time stops here with a
    // conflict.
    const known = findOwn(db, user_id, args);
    if (known.status !== 'awaiting_acceptance') fail('INVALID_TRANSITION', 'PT409');
    const agreement = findRead(db, known, args);
    // The approval goes by the id of the agreement itself, so both ids sent must be the same.
    if (!args.target_explicit_acceptance || args.target_approval_id !== agreement.id) fail('VALIDATION_ERROR', 'PT422');
    db(program_agreements).update({ id: agreement.id }, { accepted_at: currentTime() });
    const event = { event_type: 'CONTRACT_ACCEPTED', actor_id: user_id };
    advance(db, known, { status: 'accepted_pending_activation', ...event });
    return { id: known.id, status: 'accepted_pending_activation' };
  },
);
