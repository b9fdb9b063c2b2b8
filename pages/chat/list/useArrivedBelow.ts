import { useRef, useState } from 'react';

/** How much others have written below what the reader sees, since they went further up. */
export function useArrivedBelow() {
  const isNearEnd = useRef(true);
  const [arrived, setArrived] = useState(0);
  return {
    arrived,
    add(count: number): void {
      if (!isNearEnd.current) setArrived(known => known + count);
    },
    /** With every movement. Whoever is near the end, or on the way there, sees what arrives. */
    follow(isNear: boolean): void {
      isNearEnd.current = isNear;
      if (isNear) setArrived(0);
    },
  };
}
