import type { Shell } from '#shell/kernel/shell.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { voiceText } from '../session/voiceText.ts';
import { hasRoom } from './isInRoom.ts';
import { sayLeaving } from './sayLeaving.ts';

/** Whoever calls somebody from a voice room or a meeting would leave it, and is asked first. Answers whether they may go on. */
export async function askToLeaveRoom(shell: Pick<Shell, 'use' | 'dialogs'>): Promise<boolean> {
  const voice = shell.use(voiceSession).getSnapshot();
  const isTalking = hasRoom(voice) && Boolean(voice.roomContext?.communityId) && !voice.roomContext?.isWatching;
  if (!isTalking) return true;
  const question = { title: voiceText('call.leaveRoomTitle'), body: voiceText(sayLeaving(voice)) };
  return askToConfirm(shell, { ...question, verb: voiceText('call.leaveRoom') });
}
