import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { WaitingWork } from '../center/operatorDesks.ts';
import { productMediaReviewService } from './productMediaReviewService.ts';

const mostShown = 5;

export async function readWaitingProducts(
  service: Pick<
    typeof productMediaReviewService,
    'getProductCounts' | 'listProductRevisions'
  > = productMediaReviewService,
): Promise<ServiceResult<Fresh<WaitingWork>>> {
  const [counts, list] = await Promise.all([
    service.getProductCounts(),
    service.listProductRevisions('submitted', null),
  ]);
  if (!counts.ok) return counts;
  if (!list.ok) return list;
  // The list begins with the newest, and here comes first what has waited longest.
  const first = list.data.data.items
    .slice(-mostShown)
    .map(({ revisionId, label, submittedAt }) => ({ id: revisionId, title: label, since: submittedAt }));
  const until = Math.min(counts.data.until, list.data.until);
  return { ok: true, data: { data: { count: Number(counts.data.data.submitted), first }, until } };
}
