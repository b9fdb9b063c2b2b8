import { buildWayIn, readWayIn } from '#communities/invitations/inviteLink.ts';
import type { OnboardingDraft } from '../onboardingDraftStore.ts';
import type { OnboardingCompletion } from '../onboardingService.ts';

/**
 * Where somebody begins, as the backend notes it. Of an invitation it takes the link alone, and not the message in which
 * that came. Nobody is invited to a community by a meeting's.
 */
export function describeStart({
  startChoice,
  inviteCode = '',
}: Pick<OnboardingDraft, 'startChoice' | 'inviteCode'>): Pick<OnboardingCompletion, 'startChoice' | 'inviteCode'> {
  if (startChoice !== 'joinInvite') return { startChoice };
  const way = readWayIn(inviteCode);
  return way ? { startChoice, inviteCode: buildWayIn(way) } : { startChoice: 'mentionFeed' };
}
