import {
  digest,
  type Field,
  flag,
  id,
  one,
  optional,
  type RecordOf,
  record,
  type ValueOf,
  wholeNumber,
} from '#core/values/replyFields.ts';
import { applicationFields, economics, longText } from './programRecords.ts';

const PROGRAM_LOCALES = ['en', 'tr', 'de', 'fr', 'es', 'it', 'pt', 'ru', 'ar', 'ja'] as const;
export const agreementLocale = one(...PROGRAM_LOCALES);
export type AgreementLocale = ValueOf<typeof agreementLocale>;

/** In which language an agreement is asked for: not each of the application's has one. */
export const resolveProgramLocale = (language: string): AgreementLocale =>
  PROGRAM_LOCALES.find(known => known === language) ?? 'en';

/** By which an agreement is named to the letter. */
export const documentIdentity = {
  id,
  version: wholeNumber(1),
  digest,
  byteSha256: digest,
  contextDigest: digest,
  locale: agreementLocale,
  synthetic: flag,
};
export type AgreementDocument = RecordOf<typeof documentIdentity>;

const agreementFields = {
  ...applicationFields,
  contract: optional(
    record({
      state: one(
        'not_started',
        'draft_queued',
        'draft_retry_wait',
        'draft_failed',
        'awaiting_human_approval',
        'awaiting_acceptance',
        'accepted_pending_activation',
        'context_stale',
      ),
      synthetic: flag,
      legalReadiness: one('legal_approval_required', 'synthetic_ready', 'ready'),
      contextCurrent: flag,
      currentDocument: optional(record(documentIdentity)),
      currentApproval: optional(record({ id })),
      capabilities: record({ canRequestDraft: flag, canReadDocument: flag, canApprove: flag, canReject: flag }),
    }),
  ),
};
/** An application with the agreement that comes of it. */
export type ProgramAgreement = RecordOf<typeof agreementFields>;
export const agreement: Field<ProgramAgreement> = record(agreementFields);

const renderedFields = {
  ...documentIdentity,
  applicationId: id,
  requestedUiLocale: agreementLocale,
  fallbackUsed: flag,
  encoding: longText,
  newline: longText,
  renderedText: longText,
  /** Of the operator who has approved it. */
  approvalId: optional(id),
  economicContent: economics,
};
/** The whole text of an agreement, as it was read for people of one language. */
export type RenderedAgreement = RecordOf<typeof renderedFields>;
export const renderedAgreement: Field<RenderedAgreement> = record(renderedFields);
