import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';

/** How the person takes part in their room. It says nothing of the others, who change all the time. */
export function useRoomState() {
  // The media server's client notices much later than the machine that there is no network.
  const isOffline = useAppConnectivity() === 'offline';
  return useShellValue(
    shell => shell.use(voiceSession),
    ({ muted, deafened, canSpeak, canUseCamera, cameraEnabled, status, roomContext }) => ({
      muted,
      deafened,
      canSpeak,
      canUseCamera,
      cameraEnabled,
      roomContext,
      isReturning: status === 'reconnecting' || (isOffline && status === 'connected'),
      isEntering: status === 'requesting_token' || status === 'connecting',
    }),
  );
}
