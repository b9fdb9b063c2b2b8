import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { digest, record, text } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createPersonCalls } from '../../contract/createPersonCalls.ts';
import { type Report, type ReportReceipt, receiptFields, toReceipt } from '../../reporting/report.ts';
import type { DiscussionEntry } from '../entry.ts';
import { type ReportTarget, reportTarget } from '../reportTarget.ts';

const context = record({ target: reportTarget, evidence: record({ text: text(8_000) }), contextDigest: digest });
const receipt = record({ ...receiptFields, applied: record(receiptFields.applied) });

const toTarget = ({ id: entryId, kind: entryKind, version, productId, originalReference }: DiscussionEntry) =>
  ({ entryKind, entryId, entryVersion: version, productId, originalReference }) satisfies ReportTarget;

const otherReceipt = failure('INVALID_RESPONSE', 'The backend has confirmed another report than the one it was sent.');

/** Tells the platform’s people what is wrong with something below a product. */
export function createDiscussionReportService(backend: Pick<ServiceBackend, 'getClient'>) {
  const calls = createPersonCalls(backend, 'businessProductDiscussionReports');
  return {
    /** What exactly would be reported. */
    getContext: (entry: DiscussionEntry) =>
      calls.read('get_business_product_discussion_report_context_v1', { target: toTarget(entry) }, context),

    async submit(
      entry: DiscussionEntry,
      { contextDigest, reason, details, requestId }: Report,
    ): Promise<ServiceResult<ReportReceipt>> {
      const answer = await calls.change(
        'submit_business_product_discussion_report_v1',
        {
          target: toTarget(entry),
          expected_context_digest: contextDigest,
          target_request_id: requestId,
          target_reason: reason,
          target_details: details,
        },
        receipt,
      );
      if (!answer.ok) return answer;
      const { applied } = answer.data;
      const isWanted = applied.requestId === requestId && applied.contextDigest === contextDigest;
      return isWanted ? { ok: true, data: toReceipt(answer.data) } : otherReceipt;
    },
  };
}

export const discussionReportService = createDiscussionReportService(serviceBackend);
