import { ownLiveSessionService } from '#creator/goLive/ownLiveSessionService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** Leads approved creators to the preparation of a stream, and everybody else to the rooms where they can share a screen. */
export function useGoLive(): () => Promise<void> {
  const shell = useShell();
  return async () => {
    const rights = await ownLiveSessionService.getBroadcastDestinations();
    if (shell.hasEnded) return;
    if (rights.ok && rights.data.allowed) return void shell.navigation.open({ view: 'live', goLive: true });
    shell.dialogs.open(async () => (await import('./GoLiveDialog.tsx')).GoLiveDialog, {});
  };
}
