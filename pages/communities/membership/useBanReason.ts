import { createStore } from '#core/state/store.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { CommunityAccess } from '../rules/communityPermissions.ts';
import { ownBans } from './ownBans.ts';

const nowhere = createStore<ReadonlyMap<string, string>>(new Map());

/** Why a visitor may not come back; undefined for whoever may. Whoever is in a community isn't banned there. */
export const useBanReason = (
  communityId: string,
  { isVisitor }: Pick<CommunityAccess, 'isVisitor'>,
): string | undefined =>
  useShellValue(
    ({ use }) => (isVisitor ? use(ownBans) : nowhere),
    all => all.get(communityId),
  );
