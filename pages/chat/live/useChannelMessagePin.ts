import { useCallback, useEffect, useState } from 'react';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { type ChannelPin, followPin, type PinnedMessage } from './pin/followPin.ts';

const noPin = createStore<PinnedMessage | null>(null);

/** The message that stands above a channel, and the way to change it: it answers whether that was done. */
export function useChannelMessagePin(channelId: string) {
  const [pin, setPinned] = useState<ChannelPin>();
  useEffect(() => {
    const client = getSupabaseClient();
    if (!client || !channelId) return;
    const following = followPin(client, channelId);
    setPinned(following);
    return () => {
      following.leave();
      setPinned(undefined);
    };
  }, [channelId]);
  const pinnedMessage = useStoreValue(pin ?? noPin);
  const setPin = useCallback(
    async (messageId: string, pinned: boolean) => (await pin?.setPin(messageId, pinned)) ?? false,
    [pin],
  );
  return { pinnedMessage, setPin };
}
