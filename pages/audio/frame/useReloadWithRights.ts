import { useEffect, useEffectEvent, useRef } from 'react';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { CommunityAccess } from '#communities/rules/communityPermissions.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';

/**
 * The backend tells everybody only what is meant for them. So these are read again once somebody has joined, or may do
 * more or less than before.
 */
export function useReloadWithRights(
  { structureStatus }: Pick<WorkspaceCommunity, 'structureStatus'>,
  { isMember, permissions }: Pick<CommunityAccess, 'isMember' | 'permissions'>,
  parts: readonly Pick<Loaded<unknown>, 'reload'>[],
): void {
  // Until its people are there, nobody's rights are known.
  const rights = structureStatus === 'ready' ? [isMember, ...permissions].join() : undefined;
  const last = useRef(rights);
  const reloadAll = useEffectEvent(() => {
    for (const { reload } of parts) reload();
  });
  useEffect(() => {
    if (rights === undefined || rights === last.current) return;
    if (last.current !== undefined) reloadAll();
    last.current = rights;
  }, [rights]);
}
