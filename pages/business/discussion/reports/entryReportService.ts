import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createPersonCalls } from '../../contract/createPersonCalls.ts';
import { digest, id, one, record, text } from '../../contract/fields.ts';
import type { DiscussionEntry } from '../entry.ts';
import { type ReportTarget, reportTarget } from '../entryReport.ts';

const context = record({ target: reportTarget, evidence: record({ text: text(8_000) }), contextDigest: digest });
const receipt = record({
  applied: record({ requestId: id, reportId: id, intakeId: id }),
  currentCase: record({ status: one('open', 'triaged', 'resolved', 'dismissed') }),
});

export interface EntryReport {
  readonly target: ReportTarget;
  readonly contextDigest: string;
  readonly reason: string;
  readonly details: string;
  readonly requestId: string;
}

const otherReceipt = failure('INVALID_RESPONSE', 'The backend has confirmed another report than the one it was sent.');

/** Tells the platform’s people what is wrong with something below a product. */
export function createEntryReportService(backend: Pick<ServiceBackend, 'getClient'>) {
  const calls = createPersonCalls(backend, 'businessProductDiscussionReports');
  return {
    /** What exactly would be reported. */
    getContext: ({ id: entryId, kind: entryKind, version, productId, originalReference }: DiscussionEntry) =>
      calls.read(
        'get_business_product_discussion_report_context_v1',
        { target: { entryKind, entryId, entryVersion: version, productId, originalReference } },
        context,
      ),

    async submit({ target, contextDigest, reason, details, requestId }: EntryReport): Promise<ServiceResult> {
      const answer = await calls.change(
        'submit_business_product_discussion_report_v1',
        {
          ...{ target, expected_context_digest: contextDigest, target_reason: reason, target_details: details },
          target_request_id: requestId,
        },
        receipt,
      );
      if (!answer.ok) return answer;
      return answer.data.applied.requestId === requestId ? { ok: true, data: undefined } : otherReceipt;
    },
  };
}

export const entryReportService = createEntryReportService(serviceBackend);
