import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { type CommunityHealth, communityHealthService } from './communityHealthService.ts';

/**
 * How the community is doing, where the service's operators have switched that on. Nothing for whoever may not know, who
 * has no community to ask about. Null where it couldn't be read: nobody misses it.
 */
export function useCommunityHealth(communityId: string | undefined): Loaded<CommunityHealth | null> | undefined {
  const isOn = useStoreValue(featureFlagService, () => featureFlagService.isEnabled('community_health'));
  const asked = isOn ? communityId : undefined;
  const health = useLoaded(asked, async () => {
    const answer = await communityHealthService.read(asked!);
    return { ok: true, data: answer.ok ? answer.data : null };
  });
  return asked === undefined ? undefined : health;
}
