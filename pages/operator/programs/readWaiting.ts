import { readPages } from '#business/contract/readPages.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import type { OperatorDesk, WaitingWork } from '../center/operatorDesks.ts';
import { listCreatorReviews } from './creators/creatorReviews.ts';
import { programAgreements } from './programAgreements.ts';
import { programOperations } from './programOperations.ts';
import { mostListed } from './programOperationsClient.ts';
import type { ProgramApplication } from './programRecords.ts';
import { programVerifications } from './programVerifications.ts';

type ReadWaiting = NonNullable<OperatorDesk['readWaiting']>;

const count = (first: WaitingWork['first']): WaitingWork => ({ count: first.length, first: first.slice(0, 5) });

/** In milliseconds. */
const life = 30_000;

export const readWaitingCreators: ReadWaiting = async () => {
  const answer = await listCreatorReviews('waiting');
  if (!answer.ok) return answer;
  const waiting = answer.data.map(({ id, displayPublisherName: title, submittedAt }) => ({
    id,
    title,
    since: submittedAt ?? new Date(serverClock.now()).toISOString(),
  }));
  return { ok: true, data: { data: count(waiting), until: serverClock.now() + life } };
};

/** What stands at a desk and isn't the applicant's turn. */
const readWaitingAt =
  (list: typeof programOperations.listReviews, ...turns: readonly ProgramApplication['status'][]): ReadWaiting =>
  async () => {
    const answer = await readPages(Number.POSITIVE_INFINITY, after => list(after, mostListed));
    if (!answer.ok) return answer;
    const waiting = answer.data.data.pages
      .flatMap(({ items }) => items)
      .filter(({ status }) => turns.includes(status))
      .map(record => {
        const { id, content, updatedAt: since } = record;
        return { id, title: content.displayName ?? '', since, record };
      });
    return { ok: true, data: { data: count(waiting), until: answer.data.until } };
  };

export const readWaitingPartners = readWaitingAt(programOperations.listReviews, 'submitted', 'under_review');
export const readWaitingAccounts = readWaitingAt(programVerifications.list, 'identity_verification');
export const readWaitingAgreements = readWaitingAt(programAgreements.list, 'contract_review');
