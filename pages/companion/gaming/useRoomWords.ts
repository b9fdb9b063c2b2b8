import { useEffect, useState } from 'react';
import type { GamingRoomMessage } from '#contract/exchanges/gamingExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';

export interface RoomWord extends GamingRoomMessage {
  readonly id: number;
}

/** Whoever plays reads in passing: so many messages, each for so long. */
const most = 5;
const stayMs = 8_000;

let count = 0;

/** What is written in the room at this moment, where the person wants to read that while they play. */
export function useRoomWords(): { showsWords: boolean; words: readonly RoomWord[] } {
  const [showsWords, setShowsWords] = useState(false);
  const [words, setWords] = useState<readonly RoomWord[]>([]);
  useEffect(() => {
    const companion = bridge()?.companion;
    if (!companion) return;
    const timers = new Set<ReturnType<typeof setTimeout>>();
    async function readWishes() {
      const { showNotifications, gamingNotificationPolicy } = await companion!.getPreferences();
      setShowsWords(showNotifications && gamingNotificationPolicy === 'room-messages');
    }
    void readWishes();
    const stops = [
      companion.onSync(({ topic }) => topic === 'preferences' && void readWishes()),
      companion.onGamingRoomMessage(message => {
        const word = { ...message, id: ++count };
        setWords(known => [...known, word].slice(-most));
        void companion.raiseGamingNotification();
        const timer = setTimeout(() => {
          timers.delete(timer);
          setWords(known => known.filter(({ id }) => id !== word.id));
        }, stayMs);
        timers.add(timer);
      }),
    ];
    return () => {
      for (const timer of timers) clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, []);
  return { showsWords, words };
}
