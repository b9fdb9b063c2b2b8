import { useEffect, useState } from 'react';
import type { Typing } from '#chat/live/followTyping.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { dmTypingChannel } from '../../live/dmTypingChannel.ts';
import type { DirectConversation } from '../../records/directConversation.ts';

const nobody = createStore<readonly string[]>([]);

/** Whether the other person is typing, and the ways to say that this one is. A request learns nothing of the person. */
export function useDirectTyping({ id, participantUserId, participantName }: DirectConversation, isAccepted: boolean) {
  const { use } = useShell();
  const [typing, setTyping] = useState<Typing>();
  useEffect(() => {
    const following = isAccepted ? use(dmTypingChannel).follow(id) : undefined;
    setTyping(following);
    return () => {
      following?.leave();
      setTyping(undefined);
    };
  }, [use, id, isAccepted]);
  const ids = useStoreValue(typing ?? nobody);
  return {
    names: ids.includes(participantUserId) ? [participantName] : [],
    start: () => typing?.sendTypingStart(),
    stop: () => typing?.sendTypingStop(),
  };
}
