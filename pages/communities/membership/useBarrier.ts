import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useIsWaiting } from '../requests/useIsWaiting.ts';
import type { CommunityAccess } from '../rules/communityAccess.ts';
import { noBans, ownBans } from './ownBans.ts';

/**
 * What keeps a visitor from joining: they have asked and hear soon, or may not come back. The button to the entrance says
 * so, as `discovery.` and this.
 */
export function useBarrier(
  communityId: string,
  access: Pick<CommunityAccess, 'isVisitor' | 'isByRequest'>,
): 'requestPending' | 'banReason' | undefined {
  const isWaiting = useIsWaiting(communityId, access);
  const isBanned = useShellValue(
    ({ use }) => (access.isVisitor ? use(ownBans) : noBans),
    all => all.has(communityId),
  );
  if (isBanned) return 'banReason';
  return isWaiting ? 'requestPending' : undefined;
}
