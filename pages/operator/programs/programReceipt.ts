import { keysOf } from '#core/values/keysOf.ts';
import { digest, id, optional, record, text, wholeNumber } from '#core/values/replyFields.ts';

/** With each change that was kept. What else an answer tells about the application is read anew. */
export const receipt = record({
  applicationId: id,
  committedRevision: wholeNumber(1),
  eventType: text(100),
  entityId: optional(id),
  documentId: optional(id),
  documentVersion: optional(wholeNumber(1)),
  documentDigest: optional(digest),
  contextDigest: optional(digest),
});
export type ProgramReceipt = ReturnType<typeof receipt>;

/** What each change can have come to. */
const events: Readonly<Record<string, readonly string[]>> = {
  startReview: ['REVIEW_STARTED'],
  reviewApplication: ['INFORMATION_REQUESTED', 'APPLICATION_REJECTED', 'NEGOTIATION_OPENED'],
  enqueueAnalysis: ['AI_ANALYSIS_REQUESTED'],
  createOffer: ['OFFER_CREATED'],
  acceptOffer: ['OFFER_ACCEPTED', 'TERMS_AGREED'],
  reopenTerms: ['TERMS_REOPENED'],
  verifySocialChallenge: ['SOCIAL_IDENTITY_VERIFIED', 'SOCIAL_ATTEMPT_REJECTED', 'SOCIAL_OWNERSHIP_CONFLICT'],
  requestContractDraft: ['CONTRACT_DRAFT_REQUESTED'],
  reviewContract: ['CONTRACT_HUMAN_APPROVED', 'CONTRACT_REVISION_REQUESTED'],
};
/** After these an application stands as it did. */
const withoutRevision = ['AI_ANALYSIS_REQUESTED', 'SOCIAL_ATTEMPT_REJECTED'];

/** By which arguments a wish names what its receipt names, too. */
const named = {
  entityId: 'target_challenge_id',
  documentId: 'target_document_id',
  documentVersion: 'target_document_version',
  documentDigest: 'target_document_digest',
  contextDigest: 'target_context_digest',
} as const satisfies Partial<Record<keyof ProgramReceipt, string>>;

/** Whether a receipt is for just this change, made to the application as the operator saw it. */
export function isReceiptFor(
  { committedRevision, eventType, ...told }: ProgramReceipt,
  operation: string,
  revision: number,
  wish: Readonly<Record<string, unknown>>,
): boolean {
  const risen = withoutRevision.includes(eventType) ? 0 : 1;
  return (
    events[operation]?.includes(eventType) === true &&
    committedRevision === revision + risen &&
    keysOf(named).every(name => !(named[name] in wish) || told[name] === wish[named[name]])
  );
}
