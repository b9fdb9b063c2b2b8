import type { Fresh } from '#business/contract/businessCalls.ts';
import { readPages } from '#business/contract/readPages.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { WaitingWork } from '../center/operatorDesks.ts';
import type { CasePage } from './CaseDesk.tsx';
import type { CaseFilter, ReportedCase } from './caseRecords.ts';

const pageSize = 50;
const mostShown = 5;
const open: CaseFilter = { status: 'open', productId: null };

interface Cases<Case> {
  getQueue(filter: CaseFilter, cursor: string | null, limit?: number): Promise<ServiceResult<Fresh<CasePage<Case>>>>;
}

/** Asks for as little as tells whether somebody may read the cases. */
export const lookAtCases = (cases: Cases<unknown>) => cases.getQueue(open, null, 1);

/** What somebody still has to decide, the oldest first. */
export async function readWaitingCases<Case extends ReportedCase>(
  cases: Cases<Case>,
  nameOf: (reported: Case) => string,
): Promise<ServiceResult<Fresh<WaitingWork>>> {
  const undecided = await Promise.all(
    (['open', 'triaged'] as const).map(status =>
      readPages(Number.POSITIVE_INFINITY, cursor => cases.getQueue({ status, productId: null }, cursor, pageSize)),
    ),
  );
  const found: Case[] = [];
  let until = Number.POSITIVE_INFINITY;
  for (const answer of undecided) {
    if (!answer.ok) return answer;
    found.push(...answer.data.data.pages.flatMap(({ items }) => items));
    until = Math.min(until, answer.data.until);
  }
  const first = found
    .sort((one, other) => Date.parse(one.createdAt) - Date.parse(other.createdAt))
    .slice(0, mostShown)
    .map(one => ({ id: one.reportId, title: nameOf(one), since: one.createdAt, record: one }));
  return { ok: true, data: { data: { count: found.length, first }, until } };
}
