import { useEffect, useEffectEvent } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';

/** Tells that the person has left the room in which they were at first, also for another one. */
export function useRoomEnd(onEnd: () => void): void {
  const { use } = useShell();
  const tell = useEffectEvent(onEnd);
  useEffect(() => {
    const voice = use(voiceSession);
    const { roomName: first } = voice.getSnapshot();
    if (first === null) return undefined;
    return voice.subscribe(({ roomName }) => {
      if (roomName !== first) tell();
    });
  }, [use]);
}
