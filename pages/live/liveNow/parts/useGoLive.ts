import { forgetPlan } from '#creator/goLive/forgetPlan.ts';
import { ownLiveSessionService } from '#creator/goLive/ownLiveSessionService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';

const loadDialog = async () => (await import('./GoLiveDialog.tsx')).GoLiveDialog;

/** Leads approved creators to the preparation of a stream, and everybody else to the rooms where they can share a screen. */
export function useGoLive(): () => Promise<unknown> {
  const shell = useShell();
  const { navigation, dialogs } = shell;
  return () =>
    navigation.prepare(async way => {
      const rights = await ownLiveSessionService.getBroadcastDestinations();
      if (!way.isCurrent()) return;
      if (!rights.ok) pushFailure(rights.error);
      else if (rights.data.allowed) {
        forgetPlan(shell);
        way.open({ view: 'live', goLive: true });
      } else dialogs.open(loadDialog, {});
    });
}
