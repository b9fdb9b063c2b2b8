import { useOffered } from '#core/flags/useOffered.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { type CommunityHealth, communityHealthService } from './communityHealthService.ts';

/** How the community is doing. Nothing for whoever may not know, who has no community to ask about. */
export function useCommunityHealth(communityId: string | undefined): Loaded<CommunityHealth> | undefined {
  const asked = useOffered('community_health') ? communityId : undefined;
  const health = useLoaded(asked, () => communityHealthService.read(asked!));
  return asked === undefined ? undefined : health;
}
