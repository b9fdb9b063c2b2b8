import { useEffect } from 'react';
import type { Loaded } from '#core/loading/useLoaded.ts';

/** Finds out anew what the person may open as soon as the backend refuses them what a desk reads. */
export function useAccessCheck(checkAccess: () => void, ...reads: readonly Loaded<unknown>[]): void {
  const isRefused = reads.some(one => 'error' in one && one.error?.status === 403);
  useEffect(() => {
    if (isRefused) checkAccess();
  }, [isRefused, checkAccess]);
}
