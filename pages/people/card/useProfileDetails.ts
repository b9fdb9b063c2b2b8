import { useEffect, useState } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { memberProfileLoader } from '../members/memberProfileLoader.ts';
import { type VerificationBadge, verificationBadgeService } from '../members/verificationBadgeService.ts';
import { applyPrivacyProjection } from '../privacy/applyPrivacyProjection.ts';
import type { MemberProfile } from '../records/memberProfile.ts';

export interface ProfileDetails {
  readonly profile?: MemberProfile;
  readonly badges?: readonly VerificationBadge[];
  readonly failure?: unknown;
}

/** Long enough for most answers, and too short to be seen. */
const patience = 100;

/**
 * What the lists don't know of somebody, as the signed-in person may see it. Undefined at first, so that the card can
 * appear whole; when the details take longer than people notice, it is an empty record until they arrive.
 */
export function useProfileDetails(member: WorkspaceMember): ProfileDetails | undefined {
  const { userId: viewerUserId } = useShell();
  const [details, setDetails] = useState<ProfileDetails>();
  useEffect(() => {
    let isOver = false;
    const timer = setTimeout(() => setDetails({}), patience);
    const request = { member, viewerUserId, followedUserIds: [] };
    void Promise.all([
      memberProfileLoader.load(request),
      verificationBadgeService.listForSubject('user', member.userId),
    ]).then(([loaded, verified]) => {
      if (isOver) return;
      clearTimeout(timer);
      const badges = verified.ok ? verified.data : [];
      if (loaded.ok) setDetails({ profile: applyPrivacy(loaded.data), badges });
      else setDetails({ failure: loaded.error, badges });
    });
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [member, viewerUserId]);
  return details;
}

const applyPrivacy = (profile: MemberProfile) => applyPrivacyProjection(profile, profile.privacy);
