import { useEffect, useState } from 'react';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { messageStore } from '../../history/messageStore.ts';
import { useMessage } from '../../history/useMessage.ts';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';

const begunAnswers = kept('begunAnswers', () => new Map<string, WorkspaceMessage>());

/** The message that the person answers in a channel. It waits there with their text while they look elsewhere. */
export function useBegunAnswer(channelId: string) {
  const { use } = useShell();
  const begun = use(begunAnswers);
  const [answered, setAnswered] = useState(() => begun.get(channelId));
  useEffect(() => {
    if (answered) begun.set(channelId, answered);
    else begun.delete(channelId);
  }, [begun, channelId, answered]);
  return [useMessage(use(messageStore).of(channelId), answered?.id) ?? answered, setAnswered] as const;
}
