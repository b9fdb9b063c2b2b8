import { useMemo } from 'react';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { dmCallHistory } from '#voice/calls/dmCallHistory.ts';
import { useCallSummary } from '#voice/calls/useCallSummary.ts';
import { placeCalls } from './placeCalls.ts';
import type { Talk } from './talk.ts';

interface ShownMessages {
  messages: readonly WorkspaceMessage[];
  /** In small letters. What a search has found stands together, whatever was said between. */
  query: string;
  hasOlder: boolean;
  hasNewer: boolean;
}

/** The calls of a conversation, between the messages that are shown. */
export function usePlacedCalls(talk: Talk, { messages, query, hasOlder, hasNewer }: ShownMessages) {
  const history = useShell().use(dmCallHistory);
  const { name, place } = talk;
  const own = useStoreValue(history, calls => calls.filter(call => call.conversationId === place.channelId));
  const calls = talk.calls ?? own;
  const summarize = useCallSummary();
  const placed = useMemo(() => {
    if (!query) return placeCalls(calls, messages, { hasOlder, hasNewer });
    const wanted = toPlainLetters(query);
    const found = calls.filter(call => toPlainLetters(`${summarize(call)} ${name}`).includes(wanted));
    return placeCalls(found, messages, { hasOlder: false, hasNewer: false });
  }, [calls, messages, query, hasOlder, hasNewer, summarize, name]);
  return { placed, removeCall: talk.calls ? undefined : history.dismissCall };
}
