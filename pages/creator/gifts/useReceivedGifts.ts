import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { ReceivedGifts } from './giftRecords.ts';
import { giftService } from './giftService.ts';
import { useGiftNews } from './useGiftNews.ts';

/** What viewers have given in one of the person's own streams, as it comes. Without a stream it waits. */
export function useReceivedGifts(sessionId: string | undefined): Loaded<ReceivedGifts> {
  const gifts = useLoaded(sessionId, () => giftService.readReceived(sessionId!));
  useGiftNews(sessionId, gifts.reload);
  return gifts;
}
