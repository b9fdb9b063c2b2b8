import { useEffect } from 'react';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';

/**
 * Lets whoever checks a finished package see that somebody who watches sends nothing. Those checks aren't part of this
 * project, and have to ask for it.
 */
export function useWatchProbe(): void {
  const voice = useShell().use(voiceSession);
  useEffect(() => {
    if (localPageStorage.read('ZUVAN_WATCH_SMOKE') !== '1') return;
    Reflect.set(globalThis, '__ZUVAN_WATCH_SMOKE__', () => {
      const { canSpeak, canShareScreen, canUseCamera, screenSharing, screenShares, status } = voice.getSnapshot();
      const localScreenShareCount = screenShares.filter(({ isLocal }) => isLocal).length;
      return { canSpeak, canShareScreen, canUseCamera, screenSharing, localScreenShareCount, status };
    });
    return () => void Reflect.deleteProperty(globalThis, '__ZUVAN_WATCH_SMOKE__');
  }, [voice]);
}
