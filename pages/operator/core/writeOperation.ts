import type { UiLanguageCode } from '#contract/languages.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { writeKey } from './writeKey.ts';

type Deed = Extract<MessageKey<'operations'>, `did.${string}`>;

/** By the end of the code; what comes before it says to what it was done, which stands beside it anyway. */
const deeds: Readonly<Record<string, Deed | undefined>> = {
  accepted: 'did.accepted',
  additional_information_required: 'did.informationRequested',
  application_rejected: 'did.rejected',
  approved: 'did.approved',
  assigned: 'did.assigned',
  assignment: 'did.assigned',
  changed: 'did.changed',
  chargeback: 'did.chargedBack',
  confirmed: 'did.confirmed',
  contract_draft_requested: 'did.agreementRequested',
  contract_human_approved: 'did.approved',
  contract_revision_requested: 'did.revisionRequested',
  denied: 'did.rejected',
  dismiss: 'did.dismissed',
  dismissed: 'did.dismissed',
  hide: 'did.hidden',
  in_review: 'did.reviewStarted',
  information_requested: 'did.informationRequested',
  lock: 'did.locked',
  note: 'did.noted',
  offer_created: 'did.offered',
  opened: 'did.opened',
  quarantine: 'did.quarantined',
  refund: 'did.refunded',
  rejected: 'did.rejected',
  release: 'did.released',
  reply_draft: 'did.replyDrafted',
  reply_queue: 'did.replied',
  requested: 'did.requested',
  requires_changes: 'did.revisionRequested',
  resolve: 'did.resolved',
  restore: 'did.restored',
  review_started: 'did.reviewStarted',
  reviewed: 'did.reviewed',
  revoked: 'did.revoked',
  social_challenge_issued: 'did.codeIssued',
  social_identity_verified: 'did.confirmed',
  status: 'did.changed',
  suspended: 'did.suspended',
  terms_agreed: 'did.termsAgreed',
  terms_reopened: 'did.termsReopened',
  thresholds: 'did.changed',
  triage: 'did.reviewStarted',
  under_review: 'did.reviewStarted',
  unlock: 'did.unlocked',
};

/** What an operator has done, in the reader's language, or in the words of its code where nobody here knows it. */
export function writeOperation(code: string, locale: UiLanguageCode): string {
  const end = code.slice(code.lastIndexOf('.') + 1);
  const deed = Object.hasOwn(deeds, end) ? deeds[end] : undefined;
  return deed ? createTranslator('operations', locale)(deed) : writeKey(code.replaceAll('.', '_'));
}
