import { useCallback, useEffect, useRef, useState } from 'react';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { type ChannelPin, followPin, type PinnedMessage } from './pin/followPin.ts';

/**
 * The message that stands above a channel, and the way to change it: it answers whether that was done. Whoever knows that
 * the message itself has changed refreshes what it says.
 */
export function useChannelMessagePin(channelId: string) {
  // A state of its own: most channels have no pin, and beginning to ask draws none of them again.
  const [pinnedMessage, setPinnedMessage] = useState<PinnedMessage | null>(null);
  const pin = useRef<ChannelPin>(undefined);
  useEffect(() => {
    const client = getSupabaseClient();
    if (!client || !channelId) return;
    const following = followPin(client, channelId);
    pin.current = following;
    const stop = following.subscribe(setPinnedMessage);
    return () => {
      stop();
      following.leave();
      pin.current = undefined;
      setPinnedMessage(null);
    };
  }, [channelId]);
  const setPin = useCallback(
    async (messageId: string, pinned: boolean) => (await pin.current?.setPin(messageId, pinned)) ?? false,
    [],
  );
  const refreshPin = useCallback(() => pin.current?.refresh(), []);
  return { pinnedMessage, setPin, refreshPin };
}
