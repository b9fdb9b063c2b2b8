import { useEffect, useMemo, useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { messageLifetime } from './fadingMarks.ts';

interface Written {
  readonly createdAt: string;
  readonly deletedAt?: string | null | undefined;
}

/** With a clock that runs ahead, everything would be too old. What isn't sent yet has the time of that clock. */
const readTime = () => Math.min(Date.now(), serverClock.now());

/** How long a message still shows, in milliseconds. One whose time nobody can read stays. */
function remainingTime({ createdAt }: Pick<Written, 'createdAt'>, now: number): number {
  const written = Date.parse(createdAt);
  return Number.isNaN(written) ? messageLifetime : written + messageLifetime - now;
}

/** The messages that still show. Nobody deletes the others: a wrong clock would take them from everybody. */
export function useRecentMessages<Message extends Written>(messages: readonly Message[]): readonly Message[] {
  const [now, setNow] = useState(readTime);
  const recent = useMemo(
    () => messages.filter(message => !message.deletedAt && remainingTime(message, now) > 0),
    [messages, now],
  );
  useEffect(() => {
    if (!recent.length) return;
    const next = Math.min(...recent.map(message => remainingTime(message, readTime())));
    const timer = setTimeout(() => setNow(readTime()), Math.max(0, next) + 16);
    return () => clearTimeout(timer);
  }, [recent]);
  return recent;
}
