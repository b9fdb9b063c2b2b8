import type { Fresh } from '#business/contract/businessCalls.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { id, instant, list, record } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import {
  type AgreementDocument,
  type AgreementLocale,
  agreement,
  agreementLocale,
  type ProgramAgreement,
  type RenderedAgreement,
  renderedAgreement,
  resolveProgramLocale,
} from './agreementRecords.ts';
import { createProgramOperationsClient, type ProgramChange } from './programOperationsClient.ts';
import { longText } from './programRecords.ts';
import { verifyAgreementDocument } from './verifyAgreementDocument.ts';

const template = record({
  id,
  version: longText,
  locale: agreementLocale,
  label: longText,
  allowedUiLocales: list(agreementLocale, 10),
  compatibleAuthorityIds: list(id, 10_000),
});
const authority = record({ id, version: longText, companyLabel: longText, validUntil: instant });
const options = record({ templates: list(template, 10_000), authorities: list(authority, 10_000) });

/** What is to be written, in whose name, and for readers of which language. */
export interface AgreementWish {
  readonly templateId: string;
  readonly authorityId: string;
  readonly uiLocale: AgreementLocale;
}

export type AgreementDecision = 'approve' | 'request_revision' | 'reject';

const permission = 'programs.approve_contract';

/** How operators have agreements written, read them to the letter, and decide about them. */
export function createProgramAgreements({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const { execute, change, listQueue, readOne } = createProgramOperationsClient(getClient);
  const readDocument = readOne('contractDocument', 'get_root_program_contract_document_v1', renderedAgreement);
  return {
    list: listQueue('contractQueue', 'list_root_program_contract_queue_v1'),
    read: readOne('contractDetail', 'get_root_program_contract_v1', agreement),

    /** What can be written in this language, or else in English, and in whose name. */
    async readOptions(applicationId: string, language: string) {
      const target_ui_locale = resolveProgramLocale(language);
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

    /** Exactly the agreement that the application names, or none. */
    async readDocument(
      application: ProgramAgreement,
      language: string,
    ): Promise<ServiceResult<Fresh<RenderedAgreement>>> {
      const target_ui_locale = resolveProgramLocale(language);
      const wish = { target_document_id: application.contract?.currentDocument?.id, target_ui_locale };
      const answer = await readDocument(application.id, wish);
      if (!answer.ok || (await verifyAgreementDocument(application, answer.data.data, target_ui_locale))) return answer;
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
