import { communitySlugs } from '#core/identifiers/communitySlugs.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { publicAddressService } from '../addresses/publicAddressService.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../rules/communityPermissions.ts';

/** By what others find a public community. Its owner may have changed that since the last look. */
export function usePublicSlug({ id }: WorkspaceCommunity, access: CommunityAccess): string | undefined {
  const isPublic = access.visibility === 'public';
  const key = isPublic && access.isMember ? id : undefined;
  const address = useLoaded(key, () => publicAddressService.communityAddress(id));
  const known = address.state === 'there' ? address.data.slug : communitySlugs.get(id);
  return (isPublic && known) || undefined;
}
