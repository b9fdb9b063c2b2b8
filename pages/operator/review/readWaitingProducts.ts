import type { Fresh } from '#business/contract/businessCalls.ts';
import { readPages } from '#business/contract/readPages.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { WaitingWork } from '../center/operatorDesks.ts';
import { productMediaReviewService } from './productMediaReviewService.ts';

const mostShown = 5;

export async function readWaitingProducts(): Promise<ServiceResult<Fresh<WaitingWork>>> {
  const answer = await readPages(Number.POSITIVE_INFINITY, after =>
    productMediaReviewService.listProductRevisions('submitted', after),
  );
  if (!answer.ok) return answer;
  const { data, until } = answer.data;
  const submitted = data.pages.flatMap(({ items }) => items);
  // The list begins with the newest, and here comes first what has waited longest.
  const first = submitted
    .slice(-mostShown)
    .map(record => ({ id: record.revisionId, title: record.label, since: record.submittedAt, record }));
  return { ok: true, data: { data: { count: submitted.length, first }, until } };
}
