import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useReceivedCameras } from '../../pictures/useReceivedCameras.ts';
import { voiceSession } from '../../session/voiceSession.ts';
import type { VoiceParticipant } from '../../session/voiceSnapshot.ts';

const most = { withScreen: 6, without: 12 };

/** Lets the room send the cameras that are on screen, and no others. */
export function useWatchedCameras(): void {
  const watched = useShellValue(
    shell => shell.use(voiceSession),
    ({ participants, screenShares }) => {
      const presents = ({ identity }: VoiceParticipant) =>
        Number(screenShares.some(({ participantIdentity }) => participantIdentity === identity));
      return (
        participants
          .filter(({ isLocal, isCameraEnabled }) => !isLocal && isCameraEnabled)
          // Where there are too many, whoever shows something is seen beside it.
          .sort((one, other) => presents(other) - presents(one))
          .slice(0, screenShares.length ? most.withScreen : most.without)
          .map(({ identity }) => identity)
      );
    },
  );
  useReceivedCameras(watched);
}
