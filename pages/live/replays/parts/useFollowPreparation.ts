import { useEffect } from 'react';

const pause = 5000;
/** Then it takes longer than anybody waits. */
const mostReads = 12;

/** Looks again and again while a recording is being prepared. */
export function useFollowPreparation(isBeingPrepared: boolean, look: () => void): void {
  useEffect(() => {
    if (!isBeingPrepared) return;
    let reads = 0;
    const timer = setInterval(() => {
      reads += 1;
      if (reads === mostReads) clearInterval(timer);
      look();
    }, pause);
    return () => clearInterval(timer);
  }, [isBeingPrepared, look]);
}
