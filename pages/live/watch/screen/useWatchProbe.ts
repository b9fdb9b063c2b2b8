import { useEffect } from 'react';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';

/** Lets a check of the packaged application see that somebody who watches sends nothing. It has to be asked for. */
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
