import { useIsWaiting } from '../requests/useIsWaiting.ts';
import type { CommunityAccess } from '../rules/communityPermissions.ts';
import { useBanReason } from './useBanReason.ts';

/**
 * What keeps a visitor from joining: they have asked and hear soon, or may not come back. The button to the entrance says
 * so, as `discovery.` and this.
 */
export function useBarrier(
  communityId: string,
  access: Pick<CommunityAccess, 'isVisitor' | 'isByRequest'>,
): 'requestPending' | 'banReason' | undefined {
  const isWaiting = useIsWaiting(communityId, access);
  const isBanned = useBanReason(communityId, access) !== undefined;
  if (isBanned) return 'banReason';
  return isWaiting ? 'requestPending' : undefined;
}
