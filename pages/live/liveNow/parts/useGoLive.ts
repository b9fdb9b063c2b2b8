import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** Shows where the person can begin a stream, or what it takes. */
export function useGoLive(): () => void {
  const { dialogs } = useShell();
  return () => void dialogs.open(async () => (await import('./GoLiveDialog.tsx')).GoLiveDialog, {});
}
