import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { communityStore } from './communityStore.ts';

/** One of the person's communities, as it is now. Undefined for every other. */
export const useCommunity = (communityId: string | null | undefined): WorkspaceCommunity | undefined =>
  useStoreValue(useShell().use(communityStore), all => all.find(({ id }) => id === communityId));
