import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useReceivedCameras } from '../../pictures/useReceivedCameras.ts';
import { voiceSession } from '../../session/voiceSession.ts';

const most = { withScreen: 6, without: 12 };

/** Lets the room send the cameras that are on screen, and no others. */
export function useWatchedCameras(): void {
  const watched = useShellValue(
    shell => shell.use(voiceSession),
    ({ participants, screenShares }) =>
      participants
        .filter(({ isLocal, isCameraEnabled }) => !isLocal && isCameraEnabled)
        .slice(0, screenShares.length ? most.withScreen : most.without)
        .map(({ identity }) => identity),
  );
  useReceivedCameras(watched);
}
