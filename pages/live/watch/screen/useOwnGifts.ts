import { useState } from 'react';
import { useReceivedGifts } from '#creator/gifts/useReceivedGifts.ts';

/** What somebody is given in the stream that they show, in place of the chat while they look at it. */
export function useOwnGifts(sessionId: string | undefined) {
  const received = useReceivedGifts(sessionId);
  const [isWanted, setWanted] = useState(false);
  const data = received.state === 'there' && received.data.eligible ? received.data : undefined;
  const isOpen = isWanted && data !== undefined;
  return {
    received,
    isOpen,
    canOpen: data !== undefined && !isWanted,
    hasUnread: (data?.unread ?? 0) > 0,
    toggle: () => setWanted(!isWanted),
  };
}
