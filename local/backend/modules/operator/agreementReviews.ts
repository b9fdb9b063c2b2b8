import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, text, uuid } from '../../core/schema.ts';
import { tellApplicant } from '../creator/tellApplicant.ts';
import { authorities, findTemplate, templates } from './agreementTemplates.ts';
import { agreementOf, draw, exactly, findRead, identify, program_agreements, stateOf } from './programAgreements.ts';
import { advance, type ProgramApplication, type ProgramEvent } from './programApplications.ts';
import { currentOfferOf } from './programNegotiation.ts';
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

function describeAgreement(db: Database, application: ProgramApplication) {
  const agreement = agreementOf(db, application.id);
  const state = stateOf(agreement);
  const isWritten = agreement !== undefined && state !== 'draft_queued';
  const isWaiting = state === 'awaiting_human_approval';
  return {
    ...describeProgram(db, application),
    contract: {
      state,
      synthetic: true,
      legalReadiness: 'synthetic_ready',
      contextCurrent: true,
      currentDocument: isWritten
        ? { ...identify(agreement), createdAt: agreement.created_at, approved: agreement.approved_at !== null }
        : null,
      currentApproval: agreement?.approved_at
        ? { id: agreement.id, documentId: agreement.id, approvedAt: agreement.approved_at, current: true }
        : null,
      capabilities: {
        canRequestDraft: application.status === 'contract_review' && !agreement,
        canReadDocument: isWritten,
        canApprove: isWaiting,
        canReject: isWaiting,
      },
    },
  };
}

const permission = 'programs.approve_contract';

export const list_root_program_contract_queue_v1 = rpc({ ...asking, ...page }, (ctx, args) =>
  answerOperator(ctx, args, 'contractQueue', permission, () =>
    listQueue(
      ctx.db,
      ['contract_review', 'awaiting_acceptance', 'accepted_pending_activation'],
      args.target_after_id,
      args.target_limit,
    ),
  ),
);

const about = { ...asking, target_application_id: uuid };

export const get_root_program_contract_v1 = rpc(about, (ctx, args) =>
  answerOperator(ctx, args, 'contractDetail', permission, () =>
    describeAgreement(ctx.db, findProgram(ctx.db, args.target_application_id)),
  ),
);

export const get_root_program_contract_options_v1 = rpc({ ...about, target_ui_locale: text.null }, (ctx, args) =>
  answerOperator(ctx, args, 'contractOptions', permission, () => ({
    legalReadiness: 'synthetic_ready',
    templates: templates.map(({ clauses: _, ...template }) => template),
    authorities,
  })),
);

export const get_root_program_contract_document_v1 = rpc(
  { ...about, target_document_id: uuid, target_ui_locale: text.null },
  (ctx, args) =>
    answerOperator(ctx, args, 'contractDocument', permission, () => {
      const { db } = ctx;
      const { id: applicationId } = findProgram(db, args.target_application_id);
      const agreement = agreementOf(db, applicationId);
      if (agreement?.id !== args.target_document_id) return fail('CONTRACT_DOCUMENT_UNAVAILABLE', 'PT409');
      const requestedUiLocale = args.target_ui_locale ?? 'en';
      return {
        ...identify(agreement),
        applicationId,
        requestedUiLocale,
        fallbackUsed: requestedUiLocale !== 'en',
        encoding: 'UTF-8',
        newline: 'LF',
        renderedText: agreement.content,
        economicContent: currentOfferOf(db, applicationId)!.content,
        approvalId: agreement.approved_at && agreement.id,
        createdAt: agreement.created_at,
      };
    }),
);

function answerChange(db: Database, event: ProgramEvent, { id: documentId, ...document }: ReturnType<typeof identify>) {
  const application = describeAgreement(db, findProgram(db, event.application_id));
  const { version, digest, contextDigest, locale } = document;
  return {
    application,
    outcome: 'committed',
    acceptanceRecorded: false,
    activationPending: false,
    receipt: {
      ...receiptOf(event),
      entityId: documentId,
      documentId,
      documentVersion: version,
      documentDigest: digest,
      contextDigest,
      documentLocale: locale,
    },
  };
}

export const request_root_program_contract_draft_v1 = rpc(
  { ...writing, target_template_id: uuid, target_authority_id: uuid, target_ui_locale: text.null },
  (ctx, args) =>
    answerOperator(ctx, args, 'requestContractDraft', permission, () => {
      const { db } = ctx;
      const event = change(ctx, permission, args, (known, keep) => {
        if (known.status !== 'contract_review' || agreementOf(db, known.id)) fail('INVALID_TRANSITION', 'PT409');
        const { allowedUiLocales, compatibleAuthorityIds } = findTemplate(args.target_template_id);
        if (!allowedUiLocales.includes(args.target_ui_locale ?? 'en')) fail('LEGAL_LOCALE_UNAVAILABLE', 'PT409');
        if (!compatibleAuthorityIds.includes(args.target_authority_id)) fail('COMPANY_AUTHORITY_REQUIRED', 'PT409');
        draw(db, known, args.target_template_id);
        return advance(db, known, { status: 'contract_review', event_type: 'CONTRACT_DRAFT_REQUESTED', ...keep });
      });
      return answerChange(db, event, identify(agreementOf(db, event.application_id)!));
    }),
);

export const review_root_program_contract_v1 = rpc(
  { ...writing, ...exactly, target_decision: text.null, target_reason: text.null },
  (ctx, args) =>
    answerOperator(ctx, args, 'reviewContract', permission, () => {
      const { db } = ctx;
      const event = change(ctx, permission, args, (known, keep) => {
        const agreement = findRead(db, known, args);
        if (stateOf(agreement) !== 'awaiting_human_approval') fail('INVALID_TRANSITION', 'PT409');
        const reason = args.target_reason?.trim() ?? '';
        if ([...reason].length > 2_000) fail('VALIDATION_ERROR', 'PT422');
        const said = { internal_note: reason || null, ...keep };
        if (args.target_decision === 'approve') {
          db(program_agreements).update({ id: agreement.id }, { approved_at: currentTime() });
          tellApplicant(db, { user_id: known.user_id, program: 'partner', news: 'written', application_id: known.id });
          return advance(db, known, { status: 'awaiting_acceptance', event_type: 'CONTRACT_HUMAN_APPROVED', ...said });
        }
        if (!reason || !['reject', 'request_revision'].includes(args.target_decision ?? '')) {
          fail('VALIDATION_ERROR', 'PT422');
        }
        db(program_agreements).update({ id: agreement.id }, { closed_at: currentTime() });
        if (args.target_decision === 'request_revision') draw(db, known, agreement.template_id);
        return advance(db, known, { status: 'contract_review', event_type: 'CONTRACT_REVISION_REQUESTED', ...said });
      });
      return answerChange(db, event, identify(db(program_agreements).need(args.target_document_id)));
    }),
);
