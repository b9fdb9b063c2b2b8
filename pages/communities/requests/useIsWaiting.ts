import { createStore } from '#core/state/store.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { CommunityAccess } from '../rules/communityPermissions.ts';
import { ownJoinRequests } from './ownJoinRequests.ts';

const nowhere = createStore<readonly string[]>([]);

/** Whether the person has asked to be let in and hears soon. Where nobody decides any more, people needn't wait. */
export const useIsWaiting = (
  communityId: string,
  { isVisitor, isByRequest }: Pick<CommunityAccess, 'isVisitor' | 'isByRequest'>,
): boolean =>
  useShellValue(
    ({ use }) => (isVisitor && isByRequest ? use(ownJoinRequests) : nowhere),
    all => all.includes(communityId),
  );
