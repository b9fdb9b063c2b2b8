import { useEffect, useState } from 'react';
import { followTyping, type Typing } from '#chat/live/followTyping.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { DirectConversation } from '../../records/directConversation.ts';

const nobody = createStore<readonly string[]>([]);

/** Whether the other person is typing, and the ways to say that this one is. A request learns nothing of the person. */
export function useDirectTyping({ id, participantUserId, participantName }: DirectConversation, isAccepted: boolean) {
  const { userId } = useShell();
  const [typing, setTyping] = useState<Typing>();
  useEffect(() => {
    const client = getSupabaseClient();
    if (!client || !isAccepted) return;
    const following = followTyping(client, {
      topic: realtimeTopics.directTyping(id),
      userId,
      getDisplayName: () => '',
    });
    setTyping(following);
    return () => {
      following.leave();
      setTyping(undefined);
    };
  }, [id, userId, isAccepted]);
  const ids = useStoreValue(typing ?? nobody);
  return {
    names: ids.includes(participantUserId) ? [participantName] : [],
    start: () => typing?.sendTypingStart(),
    stop: () => typing?.sendTypingStop(),
  };
}
