import { useEffect, useState } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useProfileChange } from '../media/useProfileChange.ts';
import { memberProfileLoader } from '../members/memberProfileLoader.ts';
import { applyProjection } from '../privacy/applyProjection.ts';
import type { MemberProfile } from '../records/memberProfile.ts';

export interface ProfileDetails {
  readonly profile?: MemberProfile;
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
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setLate, patience, true);
    return () => clearTimeout(timer);
  }, []);
  const profile = useLoaded(member.userId, () =>
    memberProfileLoader.load({ member, viewerUserId, followedUserIds: [] }),
  );
  useProfileChange(member.userId, profile.reload);
  const failure = useFailure(profile);
  if (profile.state === 'waiting') return isLate ? {} : undefined;
  return profile.state === 'there' ? { profile: applyPrivacy(profile.data) } : { failure: failure! };
}

const applyPrivacy = (profile: MemberProfile) => applyProjection(profile, profile.privacy);
