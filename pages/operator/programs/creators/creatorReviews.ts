import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ReviewedApplication } from '#creator/programme/programRecords.ts';
import { publisherProgramService } from '#creator/programme/publisherProgramService.ts';

/** How operators sort the applications of creators, by what is to be done about them. */
export const reviewStates = {
  waiting: ['submitted', 'under_review'],
  asked: ['additional_information_required'],
  approved: ['approved'],
  declined: ['rejected'],
} as const;
export type CreatorReviewState = keyof typeof reviewStates;

type Reviews = Pick<typeof publisherProgramService, 'listReviewQueue'>;

/** Whoever waits longest comes first; of those who don't wait, the latest. */
export async function listCreatorReviews(
  state: CreatorReviewState,
  service: Reviews = publisherProgramService,
): Promise<ServiceResult<readonly ReviewedApplication[]>> {
  const found: ReviewedApplication[] = [];
  for (const answer of await Promise.all(
    reviewStates[state].map(status => service.listReviewQueue({ status, limit: 200 })),
  )) {
    if (!answer.ok) return answer;
    found.push(...answer.data);
  }
  const sent = ({ submittedAt }: ReviewedApplication) => submittedAt ?? '';
  found.sort((one, other) => sent(one).localeCompare(sent(other)));
  return { ok: true, data: state === 'waiting' ? found : found.toReversed() };
}
