import { useOffered } from '#core/flags/useOffered.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';

/** Whether the person shows their screen, and may. Whoever may no longer begin can still stop. */
export function useOwnShare(): { isSharing: boolean; canShare: boolean } {
  const isOffered = useOffered('enableScreenShare');
  const { isSharing, isAllowed } = useShellValue(
    shell => shell.use(voiceSession),
    ({ screenSharing, canShareScreen }) => ({ isSharing: screenSharing, isAllowed: canShareScreen }),
  );
  return { isSharing, canShare: isSharing || (isOffered && isAllowed) };
}
