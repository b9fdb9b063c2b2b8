import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** Nobody is led twice to what is gone: whoever leaves its page comes back to the podcast or the station itself. */
export function useForgottenOnLeaving(topic: 'podcastEpisode' | 'radioSession', communityId: string, id: string): void {
  const { memory } = useShell().use(communityStore);
  useEffect(
    () => () => {
      // They may have gone on to another one.
      if (memory.recall(topic, communityId) === id) memory.remember(topic, communityId, null);
    },
    [memory, topic, communityId, id],
  );
}
