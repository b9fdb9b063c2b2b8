import { useEffect } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { answeredChannelMessages } from '../../history/answeredChannelMessages.ts';
import type { ChannelHistory } from '../../history/channelHistory.ts';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';

/** What the messages at hand answer, as far as it lies further back than they do. */
export function useAnsweredMessages(history: ReadableStore<ChannelHistory>): readonly WorkspaceMessage[] {
  const answered = useShell().use(answeredChannelMessages);
  const distant = useStoreValue(history, listDistant);
  function look() {
    for (const id of distant) void answered.look(id);
  }
  useEffect(look, [answered, distant]);
  useRetryWhenBack(look);
  return useStoreValue(answered, known => distant.flatMap(id => known.get(id) ?? []));
}

function listDistant({ messages }: ChannelHistory): string[] {
  const loaded = new Set(messages.map(({ id }) => id));
  const answered = new Set(messages.map(message => message.replyToMessageId ?? ''));
  return [...answered].filter(id => id && !loaded.has(id));
}
