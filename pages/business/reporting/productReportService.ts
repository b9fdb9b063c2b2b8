import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { digest, optional, record, text, type ValueOf, version } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import { createMemberCalls } from '../contract/createMemberCalls.ts';
import { lasting } from '../contract/lasting.ts';
import { isSameShown, type ShownProduct, shownProduct } from '../product/shownProduct.ts';
import { type Report, type ReportReceipt, receiptFields, toReceipt } from './report.ts';

const contextReply = record({
  data: record({
    target: shownProduct,
    contextDigest: digest,
    productName: text(240),
    variantTitle: optional(text(240)),
    revisionNumber: version,
  }),
});
const receiptReply = record({
  data: record({ ...receiptFields, applied: record({ ...receiptFields.applied, target: shownProduct }) }),
});

const unreadable = failure('INVALID_RESPONSE', 'The answer to the report of a product is about another one.');

/** Tells those who look after the service what is wrong with a product. */
export function createProductReportService(backend: Pick<ServiceBackend, 'getClient'>) {
  const call = createMemberCalls(backend);
  return {
    async getContext(target: ShownProduct): Promise<ServiceResult<Fresh<ValueOf<typeof contextReply>['data']>>> {
      const answer = await call('get_business_product_report_context_v1', { target }, lasting(contextReply));
      if (!answer.ok) return answer;
      const { data, until } = answer.data;
      return isSameShown(data.data.target, target) ? { ok: true, data: { data: data.data, until } } : unreadable;
    },

    async submit(
      target: ShownProduct,
      { contextDigest, reason, details, requestId }: Report,
    ): Promise<ServiceResult<ReportReceipt>> {
      const report = {
        target,
        expected_context_digest: contextDigest,
        target_request_id: requestId,
        target_reason: reason,
        target_details: details,
      };
      const answer = await call('submit_business_product_report_v1', report, receiptReply);
      if (!answer.ok) return answer;
      const { applied } = answer.data.data;
      const isWanted = applied.requestId === requestId && applied.contextDigest === contextDigest;
      return isWanted && isSameShown(applied.target, target)
        ? { ok: true, data: toReceipt(answer.data.data) }
        : unreadable;
    },
  };
}

export type ProductReportService = ReturnType<typeof createProductReportService>;

export const productReportService: ProductReportService = createProductReportService(serviceBackend);
