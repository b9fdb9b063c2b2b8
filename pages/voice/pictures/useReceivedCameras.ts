import { useEffect } from 'react';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';

/**
 * Lets the room send the cameras of these people, and no others. The identities come as one text, which stays the same
 * while others speak.
 */
export function useReceivedCameras(identities: string, size?: 'thumbnail'): void {
  const { use } = useShell();
  const isConnected = useShellValue(
    shell => shell.use(voiceSession),
    ({ status }) => status === 'connected',
  );
  useEffect(() => {
    const { service } = use(voiceSession);
    if (!isConnected || !service) return;
    const visibleParticipantIdentities = identities ? identities.split(',') : [];
    service.setVideoSubscriptionPlan({
      visibleParticipantIdentities,
      visibleTileCount: visibleParticipantIdentities.length,
      ...(size && { tileSizeByIdentity: Object.fromEntries(visibleParticipantIdentities.map(one => [one, size])) }),
    });
    return () => void service.setVideoSubscriptionPlan({ visibleParticipantIdentities: [], visibleTileCount: 0 });
  }, [use, isConnected, identities, size]);
}
