import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { directCalls } from './directCalls.ts';

/** The call that goes on: with whom, and whether this window is in its room. */
export function useCall() {
  const { use, userId } = useShell();
  const call = useStoreValue(use(directCalls), ({ active }) => active);
  const roomName = useShellValue(
    shell => shell.use(voiceSession),
    ({ roomName }) => roomName,
  );
  const other = call?.participants.find(person => person.userId !== userId);
  return call && other ? { call, other, isInRoom: roomName === `direct-call:${call.id}` } : undefined;
}
