import { useMemo } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { acceptRequest, askForFriendship } from '../relations/friendship.ts';
import { relationTo } from '../relations/relation.ts';

/** What can be done with somebody who was found. */
export interface PersonActionHandlers {
  /** Answers whether it was done; a refusal is told in a toast. Whoever has asked first is accepted. */
  onAddFriend(userId: string): Promise<boolean>;
  /** Missing while there is no place to write to somebody. */
  readonly onMessagePerson?: (userId: string) => void;
}

export function usePersonActions(): PersonActionHandlers {
  const shell = useShell();
  return useMemo(() => listHandlers(shell), [shell]);
}

function listHandlers(shell: Shell): PersonActionHandlers {
  const { features, navigation } = shell;
  return {
    onAddFriend(userId) {
      const { friendship, requestId } = relationTo(shell, userId);
      return friendship === 'incoming' ? acceptRequest(shell, requestId) : askForFriendship(shell, userId);
    },
    ...(features.screenOf('directMessages') && {
      onMessagePerson: (userId: string) => void navigation.open({ view: 'directMessages', userId }),
    }),
  };
}
