import { useLoaded } from '#core/loading/useLoaded.ts';
import { verificationBadgeService } from '#people/members/verificationBadgeService.ts';

/** What a community has been verified for, in words; undefined for most of them. */
export function useVerification(communityId: string): string | undefined {
  const badges = useLoaded(communityId, () => verificationBadgeService.listForSubject('community', communityId));
  return badges.state === 'there' ? badges.data[0]?.label : undefined;
}
