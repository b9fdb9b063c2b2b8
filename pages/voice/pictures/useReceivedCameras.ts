import { useEffect } from 'react';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';

interface Sizes {
  /** Who fills most of the screen. */
  large?: string | undefined;
  /** Who is shown in a corner only. */
  small?: string;
}

/** Lets the room send the cameras of those who are on screen, and no others, as large as they are shown. */
export function useReceivedCameras(identities: readonly string[], { large, small }: Sizes = {}): void {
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
      ...(small && { tileSizeByIdentity: { [small]: 'thumbnail' } }),
    });
    return () => void service.setVideoSubscriptionPlan({ visibleParticipantIdentities: [], visibleTileCount: 0 });
  }, [use, isConnected, shown, large, small]);
}
