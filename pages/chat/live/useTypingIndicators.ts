import { useEffect, useMemo, useRef, useState } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { ChannelPlace } from '../history/channelMessages.ts';
import { followTyping, type Typing } from './followTyping.ts';

const nobody: readonly string[] = [];

/** Who else is typing in a channel, by name, and the ways to say that the person is. */
export function useTypingIndicators({ communityId, channelId }: ChannelPlace) {
  const { userId, use } = useShell();
  const typing = useRef<Typing>(undefined);
  const [everybody, setEverybody] = useState(nobody);
  useEffect(() => {
    const client = getSupabaseClient();
    if (!client) return;
    const getDisplayName = () =>
      use(communityStore)
        .find(communityId)
        ?.members.find(member => member.userId === userId)?.displayName ?? '';
    const following = followTyping(client, {
      topic: realtimeTopics.typing(communityId, channelId),
      userId,
      getDisplayName,
    });
    typing.current = following;
    const stop = following.subscribe(setEverybody);
    return () => {
      stop();
      following.leave();
      typing.current = undefined;
      setEverybody(nobody);
    };
  }, [use, communityId, channelId, userId]);
  const blocked = useStoreValue(use(blockedUserIds));
  const ids = everybody.filter(id => !blocked.includes(id));
  const typingNames = useShellValue(
    shell => shell.use(communityStore),
    communities => {
      // Mostly nobody types, and a community may have thousands of members.
      const members = ids.length ? communities.find(community => community.id === communityId)?.members : undefined;
      return (members ?? [])
        .filter(member => ids.includes(member.userId))
        .map(member => member.displayName)
        .sort((one, other) => one.localeCompare(other));
    },
  );
  return useMemo(
    () => ({
      typingNames,
      sendTypingStart: () => typing.current?.sendTypingStart(),
      sendTypingStop: () => typing.current?.sendTypingStop(),
    }),
    [typingNames],
  );
}
