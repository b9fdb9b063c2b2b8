import type { Shell } from '#shell/kernel/shell.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { voiceText } from '../session/voiceText.ts';
import { hasRoom } from './isInRoom.ts';

/** For whoever begins to record something private: those in their room, or all who watch their stream, would hear it. */
export function tellWhoHears({ use }: Pick<Shell, 'use'>): void {
  const voice = use(voiceSession);
  const now = voice.getSnapshot();
  if (!hasRoom(now) || now.muted) return;
  const onSelect = () => void voice.service?.setMuted(true);
  pushToast(voiceText('room.hearsRecording'), 'info', undefined, { label: voiceText('bar.mute'), onSelect });
}
