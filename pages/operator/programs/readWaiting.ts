import { serverClock } from '#core/backend/serverClock.ts';
import type { OperatorDesk, WaitingWork } from '../center/operatorDesks.ts';
import { listCreatorReviews } from './creators/creatorReviews.ts';
import { programOperations } from './programOperations.ts';

type ReadWaiting = NonNullable<OperatorDesk['readWaiting']>;

const count = (first: WaitingWork['first']): WaitingWork => ({ count: first.length, first: first.slice(0, 5) });

/** In milliseconds. */
const life = 30_000;

export const readWaitingCreators: ReadWaiting = async () => {
  const answer = await listCreatorReviews('waiting');
  if (!answer.ok) return answer;
  const waiting = answer.data.map(({ id, displayPublisherName: title, submittedAt }) => ({
    ...{ id, title, since: submittedAt ?? new Date(serverClock.now()).toISOString() },
  }));
  return { ok: true, data: { data: count(waiting), until: serverClock.now() + life } };
};

/** Whoever was asked for more has to answer first. */
export const readWaitingPartners: ReadWaiting = async () => {
  const answer = await programOperations.listReviews(null, 100);
  if (!answer.ok) return answer;
  const waiting = answer.data.data
    .filter(({ status }) => status !== 'additional_information_required')
    .map(({ id, content, updatedAt: since }) => ({ id, title: content.displayName ?? '', since }));
  return { ok: true, data: { data: count(waiting), until: answer.data.until } };
};
