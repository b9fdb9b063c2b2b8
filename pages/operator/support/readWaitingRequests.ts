import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { WaitingWork } from '../center/operatorDesks.ts';
import { rootSupportService } from './rootSupportService.ts';
import { priorities, readDetail } from './supportRecords.ts';

const mostShown = 5;

/** Requests that nobody has settled: the most pressing first, and then what has waited longest. */
export async function readWaitingRequests(service = rootSupportService): Promise<ServiceResult<Fresh<WaitingWork>>> {
  const [counts, requests] = await Promise.all([service.getCounts(), service.listQueue(null)]);
  if (!counts.ok) return counts;
  if (!requests.ok) return requests;
  const { open, pending } = counts.data.data;
  const first = requests.data.data.items
    .filter(({ status }) => status === 'open' || status === 'pending')
    .map(({ id, label, detail, createdAt }) => {
      const { priority: urgency } = readDetail(detail);
      const rank = priorities.indexOf(urgency ?? 'normal');
      return { rank, work: { id, title: label, urgency, since: createdAt } };
    })
    .toSorted((one, other) => other.rank - one.rank || one.work.since.localeCompare(other.work.since))
    .slice(0, mostShown)
    .map(({ work }) => work);
  const until = Math.min(counts.data.until, requests.data.until);
  return { ok: true, data: { data: { count: Number(open) + Number(pending), first }, until } };
}
