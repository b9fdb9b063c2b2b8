import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { useIsReturning } from './useIsReturning.ts';

/** How the person takes part in their room. It says nothing of the others, who change all the time. */
export function useRoomState() {
  const isReturning = useIsReturning();
  return useShellValue(
    shell => shell.use(voiceSession),
    ({ muted, deafened, canSpeak, canUseCamera, cameraEnabled, status, roomContext }) => ({
      muted,
      deafened,
      canSpeak,
      canUseCamera,
      cameraEnabled,
      roomContext,
      isReturning,
      isEntering: status === 'requesting_token' || status === 'connecting',
    }),
  );
}
