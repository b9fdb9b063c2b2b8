import { kept } from '#shell/kernel/kept.ts';
import { askToLeaveRoom } from '../rooms/askToLeaveRoom.ts';
import { pushVoiceFailure } from '../session/explainVoiceFailure.ts';
import { directCalls } from './directCalls.ts';

/** Calls somebody, and says why it failed. A window that holds no microphone has another one do it. */
export const callPerson = kept('callPerson', shell => {
  const { call } = shell.use(directCalls);
  return async (...person: Parameters<typeof call>): Promise<void> => {
    if (!(await askToLeaveRoom(shell)) || shell.hasEnded) return;
    const answer = await call(...person);
    if (!answer.ok) pushVoiceFailure(answer.error);
  };
});
