import { useEffect, useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { GiftLook, ShownGift } from '../giftRecords.ts';
import { chimeForGift } from './chimeForGift.ts';
import { GiftCard } from './GiftCard.tsx';
import { readingTime, shortestTime } from './readingTime.ts';

interface GiftNewsProps {
  /** The oldest first. */
  gifts: readonly ShownGift[];
  look: GiftLook;
  isSilent: boolean;
}

const isOld = ({ createdAt }: ShownGift): boolean => serverClock.now() - Date.parse(createdAt) >= shortestTime;

/** Large gifts one after the other, each for as long as it takes to read. What came before somebody looked is no news. */
export function GiftNews({ gifts, look, isSilent }: GiftNewsProps) {
  const shell = useShell();
  const [over, setOver] = useState<readonly string[]>(() => gifts.filter(isOld).map(({ giftId }) => giftId));
  const gift = gifts.find(({ giftId }) => !over.includes(giftId));
  const giftId = gift?.giftId;
  const time = readingTime(gift?.message);
  useEffect(() => {
    if (giftId === undefined) return undefined;
    const timer = setTimeout(() => setOver(last => [...last, giftId]), time);
    return () => clearTimeout(timer);
  }, [giftId, time]);

  const isHeard = look.hasSound && !isSilent;
  useEffect(() => {
    if (giftId !== undefined) chimeForGift(shell, giftId, isHeard);
  }, [shell, giftId, isHeard]);
  return (
    <div role="status" data-creator-kivo="large-alert">
      {gift && <GiftCard key={gift.giftId} gift={gift} look={look} />}
    </div>
  );
}
