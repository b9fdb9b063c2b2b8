import type { Fresh } from '#business/contract/businessCalls.ts';
import { createPersonCalls } from '#business/contract/createPersonCalls.ts';
import { readPages } from '#business/contract/readPages.ts';
import { readableList } from '#core/backend/forgivingFields.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { digest, id, one, optional, type RecordOf, record, text } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { SendDecision } from '../center/sending.ts';
import {
  type CaseFilter,
  caseFields,
  casesPerPage,
  contextFields,
  type DecidableCase,
  type DecidedStatus,
  decidable,
  decidedStatuses,
  joinPages,
  type SeenCase,
} from './caseRecords.ts';

const fields = { ...caseFields, ...decidable, productId: id, reason: text(240) };
type ReportedProduct = RecordOf<typeof fields>;

const queue = record({ items: readableList(record(fields)), nextCursor: optional(digest) });
const context = record({ case: record(fields), ...contextFields });
const receipt = record({
  applied: record({ requestId: id, reportId: id, after: record({ status: one(...decidedStatuses) }) }),
});
const unreadable = failure('INVALID_RESPONSE', 'A reply about a reported product is about something else.');

/** How operators look at what people report about products, and decide about it. */
export function createProductReportReviewService(backend: Pick<ServiceBackend, 'getClient'>) {
  const calls = createPersonCalls(backend, 'businessProductReportReview');
  return {
    /** The newest first. */
    getQueue: ({ status, productId }: CaseFilter, cursor: string | null, limit = casesPerPage) =>
      calls.read(
        'list_root_business_product_report_reviews_v1',
        { target_product_id: productId, target_status: status, target_cursor: cursor, target_limit: limit },
        queue,
      ),

    /** With as many pages of reports as are wanted. */
    async open({ reportId, productId }: ReportedProduct, pages: number): Promise<ServiceResult<Fresh<DecidableCase>>> {
      const wanted = { target_product_id: productId, target_report_id: reportId, target_limit: casesPerPage };
      const answer = await readPages(pages, target_cursor =>
        calls.read('get_root_business_product_report_review_context_v1', { ...wanted, target_cursor }, context),
      );
      const found = joinPages(answer);
      return found.ok && found.data.data.case.reportId !== reportId ? unreadable : found;
    },

    async reviewCase(
      { case: { reportId, caseVersion }, contextDigest }: SeenCase,
      status: DecidedStatus,
      reason: string,
      requestId: string,
    ): Promise<ServiceResult> {
      const wish = {
        target_report_id: reportId,
        target_expected_case_version: caseVersion,
        target_status: status,
        target_expected_context_digest: contextDigest,
        target_reason: reason,
        target_request_id: requestId,
      };
      const answer = await calls.change('review_root_business_product_case_v1', wish, receipt);
      if (!answer.ok) return answer;
      const { applied } = answer.data;
      const isWanted =
        applied.requestId === requestId && applied.reportId === reportId && applied.after.status === status;
      return isWanted ? { ok: true, data: undefined } : unreadable;
    },
  };
}

export const productReportReviewService = createProductReportReviewService(serviceBackend);

export const sendProductDecision: SendDecision<Parameters<typeof productReportReviewService.reviewCase>> = wish =>
  productReportReviewService.reviewCase(...wish);
