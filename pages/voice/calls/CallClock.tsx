import { useEffect, useState } from 'react';
import { writeDuration } from '#ui/media/writeDuration.ts';

/** How long two people have been talking. */
export function CallClock({ since }: { since: string }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const clock = setInterval(() => setNow(Date.now()), 1_000);
    return () => clearInterval(clock);
  }, []);
  return writeDuration(Math.max(0, now - Date.parse(since)) / 1_000).padStart(5, '0');
}
