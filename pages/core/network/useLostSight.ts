import { useEffect, useState } from 'react';
import { useStoreValue } from '../state/useStoreValue.ts';
import { networkStatusService } from './networkStatusService.ts';

/** Whoever was there before a tunnel most likely is still there behind it. */
const tunnel = 15_000;

/** Whether the connection has been gone for so long that nobody is known to be there any more. */
export function useLostSight(): boolean {
  const since = useStoreValue(networkStatusService, ({ offlineSince }) => offlineSince);
  const [lostSince, setLostSince] = useState<number | null>(null);
  useEffect(() => {
    if (since === null) return;
    const timer = setTimeout(setLostSince, since + tunnel - Date.now(), since);
    return () => clearTimeout(timer);
  }, [since]);
  return since !== null && lostSince === since;
}
