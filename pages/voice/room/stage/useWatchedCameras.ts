import { useEffect } from 'react';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../../session/voiceSession.ts';

const most = { withScreen: 6, without: 12 };

/** Lets the room send the cameras that are on screen, and no others. */
export function useWatchedCameras(): void {
  const { use } = useShell();
  const { isConnected, watched } = useShellValue(
    shell => shell.use(voiceSession),
    ({ status, participants, screenShares }) => ({
      isConnected: status === 'connected',
      // As one text, which stays the same while others speak.
      watched: participants
        .filter(({ isLocal, isCameraEnabled }) => !isLocal && isCameraEnabled)
        .slice(0, screenShares.length ? most.withScreen : most.without)
        .map(({ identity }) => identity)
        .join(','),
    }),
  );
  useEffect(() => {
    const { service } = use(voiceSession);
    if (!isConnected || !service) return;
    const visibleParticipantIdentities = watched ? watched.split(',') : [];
    service.setVideoSubscriptionPlan({
      visibleParticipantIdentities,
      visibleTileCount: visibleParticipantIdentities.length,
    });
    return () => void service.setVideoSubscriptionPlan({ visibleParticipantIdentities: [], visibleTileCount: 0 });
  }, [use, isConnected, watched]);
}
