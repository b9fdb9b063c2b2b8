import { useLoaded } from '#core/loading/useLoaded.ts';
import { verificationBadgeService } from '#people/members/verificationBadgeService.ts';

const officialKinds = ['official_community', 'community_official'];

/** What a community has been verified for, in words; undefined for most of them. */
export function useVerification(communityId: string | undefined) {
  const badges = useLoaded(communityId, () => verificationBadgeService.listForSubject('community', communityId!));
  const held = badges.state === 'there' ? badges.data : [];
  return { label: held[0]?.label, isOfficial: held.some(({ kind }) => officialKinds.includes(kind)) };
}
