import type { Shell } from '#shell/kernel/shell.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { voiceText } from '../session/voiceText.ts';
import { hasRoom } from './isInRoom.ts';

/** In milliseconds. Many record one message after the other, and would have to put each of these notes away. */
const noteTime = 10_000;

/** For whoever begins to record something private: those in their room, or all who watch their stream, would hear it. */
export function tellWhoHears({ use }: Pick<Shell, 'use'>): void {
  const voice = use(voiceSession);
  const now = voice.getSnapshot();
  if (!hasRoom(now) || now.muted) return;
  pushToast(voiceText('room.hearsRecording'), 'info', undefined, {
    label: voiceText('bar.mute'),
    onSelect: () => void voice.service?.setMuted(true),
    until: AbortSignal.timeout(noteTime),
  });
}
