import { useLoaded } from '#core/loading/useLoaded.ts';
import { useUnmissed } from '#core/loading/useUnmissed.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { BadgeCatalogEntry } from '../badges/badgeSet.ts';
import { profileBadgeService } from '../badges/profileBadgeService.ts';
import type { RewardGrant } from './rewardGrant.ts';

/** The badge that came with a reward: it has a name and a seal also where this version doesn't know the reward's rule. */
export function useGrantedBadge(grant: RewardGrant | null): BadgeCatalogEntry | undefined {
  const { userId } = useShell();
  const badges = useLoaded(grant?.badgeId, () => profileBadgeService.read(userId));
  // People still read that they have won something, and when.
  useUnmissed(badges);
  return badges.state === 'there' ? badges.data.badges.find(({ id }) => id === grant?.badgeId)?.catalog : undefined;
}
