import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';

/** How the person takes part in their room. It says nothing of the others, who change all the time. */
export const useRoomState = () =>
  useShellValue(
    shell => shell.use(voiceSession),
    ({ muted, deafened, canSpeak, canUseCamera, cameraEnabled, status, roomContext }) => ({
      ...{ muted, deafened, canSpeak, canUseCamera, cameraEnabled, roomContext },
      isReturning: status === 'reconnecting',
      isEntering: status === 'requesting_token' || status === 'connecting',
    }),
  );
