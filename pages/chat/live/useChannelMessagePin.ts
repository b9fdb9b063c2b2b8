import { useCallback, useEffect, useRef, useState } from 'react';
import { noBackend } from '#core/backend/serviceBackend.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { type ChannelPin, followPin, type PinnedMessage } from './pin/followPin.ts';

/**
 * The message that stands above a channel, and the way to change it. Whoever knows that the message itself has changed
 * refreshes what it says.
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
    async (messageId: string, pinned: boolean): Promise<ServiceResult> =>
      pin.current ? pin.current.setPin(messageId, pinned) : noBackend(),
    [],
  );
  const refreshPin = useCallback(() => pin.current?.refresh(), []);
  return { pinnedMessage, setPin, refreshPin };
}
