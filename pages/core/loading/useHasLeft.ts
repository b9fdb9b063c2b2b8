import { useCallback, useEffect, useRef } from 'react';

/** For views that wait for an answer: whether the person has left them meanwhile, and reads there no more what came of it. */
export function useHasLeft(): () => boolean {
  const hasLeft = useRef(false);
  useEffect(() => {
    hasLeft.current = false;
    return () => {
      hasLeft.current = true;
    };
  }, []);
  return useCallback(() => hasLeft.current, []);
}
