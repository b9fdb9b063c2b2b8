import { useEffect, useState } from 'react';
import { writeDuration } from './writeDuration.ts';

/** How long something has been going on, second by second. */
export function RunningTime({ since }: { since: Date | string | number }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const clock = setInterval(() => setNow(Date.now()), 1_000);
    return () => clearInterval(clock);
  }, []);
  return writeDuration(Math.max(0, now - new Date(since).getTime()) / 1_000).padStart(5, '0');
}
