import { useEffect } from 'react';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';

/** Lets the meeting send the cameras of those who are on screen, and no others; the large one in full. */
export function useReceivedCameras(identities: readonly string[], large?: string | undefined): void {
  const { use } = useShell();
  const isConnected = useShellValue(
    shell => shell.use(voiceSession),
    ({ status }) => status === 'connected',
  );
  // As one text, which stays the same while others speak.
  const shown = identities.join(',');
  useEffect(() => {
    const { service } = use(voiceSession);
    if (!isConnected || !service) return;
    const visibleParticipantIdentities = shown ? shown.split(',') : [];
    service.setVideoSubscriptionPlan({
      visibleParticipantIdentities,
      visibleTileCount: visibleParticipantIdentities.length,
      ...(large && { focusedParticipantIdentity: large }),
    });
    return () => void service.setVideoSubscriptionPlan({ visibleParticipantIdentities: [], visibleTileCount: 0 });
  }, [use, isConnected, shown, large]);
}
