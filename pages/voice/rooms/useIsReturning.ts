import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';

/** Whether the person's room is out of reach for now. */
export function useIsReturning(): boolean {
  // The media server's client notices much later than the machine that there is no network.
  const isOffline = useAppConnectivity() === 'offline';
  return useShellValue(
    shell => shell.use(voiceSession),
    ({ status }) => status === 'reconnecting' || (isOffline && status === 'connected'),
  );
}
