import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import type { ProfileBadgeSet } from './badgeSet.ts';
import { profileBadgeService } from './profileBadgeService.ts';

export type ProfileBadges = Loaded<ProfileBadgeSet>;

/** Somebody's badges. Another `version` of their profile may have other ones. */
export function useProfileBadges(userId: string, version: unknown): ProfileBadges {
  const badges = useLoaded(userId, () => profileBadgeService.read(userId));
  useReloadAfter(version, badges.reload);
  return badges;
}
