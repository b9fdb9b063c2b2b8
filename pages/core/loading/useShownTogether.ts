import { useEffect, useState } from 'react';

/** In milliseconds. */
const usualPatience = 400;

/**
 * Whether to show what is ready. It waits a moment for what may still appear above it, and would push it away under the
 * pointer. Once shown, it stays.
 */
export function useShownTogether(isReady: boolean, isAboveKnown: boolean, patience = usualPatience): boolean {
  const [isShown, setShown] = useState(false);
  if (!isShown && isReady && isAboveKnown) setShown(true);
  useEffect(() => {
    if (!isReady) return;
    const timer = setTimeout(setShown, patience, true);
    return () => clearTimeout(timer);
  }, [isReady, patience]);
  return isShown;
}
