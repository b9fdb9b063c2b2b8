import type { OperatorDesk } from '../center/operatorDesks.ts';
import { presentationReviews } from './presentationReviews.ts';

const mostShown = 5;

/** What the center asks about the desk without opening it. */
export const waitingPresentations = {
  /** Whoever may read the list may open the desk. */
  async admit(key: string): ReturnType<OperatorDesk['admit']> {
    const answer = await presentationReviews.list(1);
    return answer.ok ? { ok: true, data: { data: [key], until: answer.data.until } } : answer;
  },

  async read(): ReturnType<NonNullable<OperatorDesk['readWaiting']>> {
    const answer = await presentationReviews.list(mostShown);
    if (!answer.ok) return answer;
    const { data, until } = answer.data;
    const first = data.items.map(({ revisionId: id, organizationLabel: title, submittedAt: since }) => ({
      id,
      title,
      since,
    }));
    return { ok: true, data: { data: { count: data.total, first }, until } };
  },
};
