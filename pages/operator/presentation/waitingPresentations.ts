import type { OperatorDesk } from '../center/operatorDesks.ts';
import { presentationReviewService } from './presentationReviewService.ts';

const mostShown = 5;

/** What the center asks about the desk without opening it. */
export const waitingPresentations = {
  look: () => presentationReviewService.listQueue(1),

  async read(): ReturnType<NonNullable<OperatorDesk['readWaiting']>> {
    const answer = await presentationReviewService.listQueue(mostShown);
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
