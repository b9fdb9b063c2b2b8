import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { digestText } from '#core/values/digest.ts';
import { keysOf } from '#core/values/keysOf.ts';
import {
  digest,
  flag,
  id,
  instant,
  list,
  one,
  optional,
  type RecordOf,
  record,
  type ValueOf,
  wholeNumber,
} from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createProgramOperationsClient, type ProgramChange } from './programOperationsClient.ts';
import { applicationFields, economics, longText } from './programRecords.ts';

const locales = ['en', 'tr', 'de', 'fr', 'es', 'it', 'pt', 'ru', 'ar', 'ja'] as const;
const locale = one(...locales);

/** In which language an agreement is asked for: not each of the application's has one. */
const findLocale = (language: string) => locales.find(known => known === language) ?? 'en';

/** By which an agreement is named to the letter. */
const identity = {
  id,
  version: wholeNumber(1),
  digest,
  byteSha256: digest,
  contextDigest: digest,
  locale,
  synthetic: flag,
};
export type AgreementDocument = RecordOf<typeof identity>;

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
      currentDocument: optional(record(identity)),
      currentApproval: optional(record({ id })),
      capabilities: record({ canRequestDraft: flag, canReadDocument: flag, canApprove: flag, canReject: flag }),
    }),
  ),
};
/** An application with the agreement that comes of it. */
export type ProgramAgreement = RecordOf<typeof agreementFields>;
const agreement = record(agreementFields);

const template = record({
  id,
  version: longText,
  locale,
  label: longText,
  allowedUiLocales: list(locale, 10),
  compatibleAuthorityIds: list(id, 10_000),
});
const authority = record({ id, version: longText, companyLabel: longText, validUntil: instant });
const options = record({ templates: list(template, 10_000), authorities: list(authority, 10_000) });

const document = record({
  ...identity,
  applicationId: id,
  requestedUiLocale: locale,
  fallbackUsed: flag,
  encoding: longText,
  newline: longText,
  renderedText: longText,
  /** Of the operator who has approved it. */
  approvalId: optional(id),
  economicContent: economics,
});

/** Text as it is hashed on every machine: whole characters, and each line ended in the same way. */
const isPlain = (text: string): boolean =>
  text.endsWith('\n') && !text.startsWith('\uFEFF') && !/[\r\0]/.test(text) && text.isWellFormed();

/** What is to be written, in whose name, and for readers of which language. */
export interface AgreementWish {
  readonly templateId: string;
  readonly authorityId: string;
  readonly uiLocale: ValueOf<typeof locale>;
}

export type AgreementDecision = 'approve' | 'request_revision' | 'reject';

const permission = 'programs.approve_contract';

/** How operators have agreements written, read them to the letter, and decide about them. */
export function createProgramAgreements({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const { execute, change, listQueue, readOne } = createProgramOperationsClient(getClient);
  const readDocument = readOne('contractDocument', 'get_root_program_contract_document_v1', document);
  return {
    list: listQueue('contractQueue', 'list_root_program_contract_queue_v1'),
    read: readOne('contractDetail', 'get_root_program_contract_v1', agreement),

    /** What can be written in this language, or else in English, and in whose name. */
    async readOptions(applicationId: string, language: string) {
      const target_ui_locale = findLocale(language);
      const args = { target_application_id: applicationId, target_ui_locale };
      const answer = await execute('contractOptions', 'get_root_program_contract_options_v1', args, options);
      if (!answer.ok) return answer;
      const { templates, authorities } = answer.data.data;
      const usable = templates.flatMap(template => {
        const uiLocale = [target_ui_locale, 'en' as const].find(one => template.allowedUiLocales.includes(one));
        return uiLocale ? { ...template, uiLocale } : [];
      });
      const current = authorities.filter(({ validUntil }) => Date.parse(validUntil) > serverClock.now());
      return { ok: true, data: { ...answer.data, data: { templates: usable, authorities: current } } } as const;
    },

    requestContractDraft: (
      given: ProgramChange,
      { templateId, authorityId, uiLocale }: AgreementWish,
    ): Promise<ServiceResult> =>
      change('requestContractDraft', 'request_root_program_contract_draft_v1', permission, given, {
        target_template_id: templateId,
        target_authority_id: authorityId,
        target_ui_locale: uiLocale,
      }),

    /** Exactly the agreement that the application names, approved as it says, or none. */
    async readDocument(applicationId: string, wanted: AgreementDocument, approvalId: string | null, language: string) {
      const target_ui_locale = findLocale(language);
      const wish = { target_document_id: wanted.id, target_ui_locale };
      const answer = await readDocument(applicationId, wish);
      if (!answer.ok) return answer;
      const found = answer.data.data;
      const isSame =
        found.requestedUiLocale === target_ui_locale &&
        found.fallbackUsed === (found.locale !== target_ui_locale) &&
        found.approvalId === approvalId &&
        keysOf(identity).every(name => found[name] === wanted[name]);
      const isText = found.encoding === 'UTF-8' && found.newline === 'LF' && isPlain(found.renderedText);
      if (isSame && isText && (await digestText(found.renderedText)) === found.byteSha256) return answer;
      return failure('CONTRACT_INTEGRITY_FAILED', 'The agreement is not the one that the application names.');
    },

    reviewContract: (
      given: ProgramChange,
      { id, version, digest, contextDigest }: AgreementDocument,
      decision: AgreementDecision,
      reason: string,
    ): Promise<ServiceResult> =>
      change('reviewContract', 'review_root_program_contract_v1', permission, given, {
        target_document_id: id,
        target_document_version: version,
        target_document_digest: digest,
        target_context_digest: contextDigest,
        target_decision: decision,
        target_reason: reason.trim(),
      }),
  };
}

export const programAgreements = createProgramAgreements(serviceBackend);
