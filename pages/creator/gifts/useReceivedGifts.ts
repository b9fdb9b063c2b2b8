import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { SessionGiftView } from './giftRecords.ts';
import { giftService } from './giftService.ts';
import { useGiftNews } from './useGiftNews.ts';

/** What viewers have given in one of the person's own streams, as it comes. Without a stream it waits. */
export function useReceivedGifts(sessionId: string | undefined): Loaded<SessionGiftView> {
  const gifts = useLoaded(sessionId, () => giftService.readSessionGiftView(sessionId!));
  useGiftNews(sessionId, gifts.reload);
  return gifts;
}
