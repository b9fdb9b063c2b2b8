import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { listStages } from './listStages.ts';

/** Shows where the person can begin a stream. Undefined for those who have no such place. */
export function useGoLive(): (() => void) | undefined {
  const { dialogs, use, userId } = useShell();
  const hasStages = useStoreValue(use(communityStore), all => listStages(userId, all).length > 0);
  return hasStages
    ? () => void dialogs.open(async () => (await import('./GoLiveDialog.tsx')).GoLiveDialog, {})
    : undefined;
}
