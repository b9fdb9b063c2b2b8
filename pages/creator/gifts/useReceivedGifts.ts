import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { liveScreenShareService } from '#live/shares/liveScreenShareService.ts';
import type { ReceivedGifts } from './giftRecords.ts';
import { giftService } from './giftService.ts';

/** What viewers have given in one of the person's own streams, as it comes. Without a stream it waits. */
export function useReceivedGifts(sessionId: string | undefined): Loaded<ReceivedGifts> {
  const gifts = useLoaded(sessionId, () => giftService.readReceived(sessionId!));
  const { reload } = gifts;
  useEffect(
    () =>
      sessionId === undefined
        ? undefined
        : liveScreenShareService.subscribeToLiveShareSession(sessionId, { onGiftChange: reload }),
    [sessionId, reload],
  );
  return gifts;
}
