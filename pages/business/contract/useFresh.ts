import { useEffect, useEffectEvent, useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { useUntold } from '#core/loading/untoldFailures.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { runAt } from '#core/state/runAt.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from './businessCalls.ts';

/** In milliseconds before the end: the next answer should be there by then. */
const lead = 5_000;
const shortestWait = 1_000;
/** In milliseconds: what couldn't be read again is tried so often. */
const pause = 15_000;

const soonAt = (time: number, run: () => void) =>
  runAt(Math.max(time, serverClock.now() + shortestWait), run, serverClock.now);

export interface FreshOptions {
  /** Narrows it as in `useLoaded`. */
  search?: string;
  /** What is there stays for as long as it can't be read again. For what people look after themselves. */
  isKept?: boolean;
}

/**
 * Reads for a view what counts only for a while, and again in time, as long as somebody looks. What is too old and can't
 * be read again is no longer shown, unless it is kept. `WhenLoaded` draws it.
 */
export function useFresh<Read extends Fresh<unknown> | null>(
  key: string | undefined,
  load: () => Promise<ServiceResult<Read>>,
  { search, isKept = false }: FreshOptions = {},
): Loaded<Read> {
  const loaded = useLoaded(key, load, search);
  const { reload } = loaded;
  const until = loaded.state === 'there' ? loaded.data?.until : undefined;
  const [over, setOver] = useState<number>();

  const renew = useEffectEvent(() => {
    if (!document.hidden && until !== undefined && serverClock.now() >= until - lead) reload();
  });
  useEffect(() => {
    if (until === undefined) return;
    const stops = [soonAt(until - lead, renew), soonAt(until, () => setOver(until))];
    document.addEventListener('visibilitychange', renew);
    return () => {
      for (const stop of stops) stop();
      document.removeEventListener('visibilitychange', renew);
    };
  }, [until]);

  const stale = loaded.state === 'there' ? loaded.error : undefined;
  const isStale = stale !== undefined;
  useLookRegularly(reload, isStale ? pause : undefined);
  const error = isKept || over !== until ? undefined : stale;
  useUntold(error, reload);
  return error ? { state: 'failed', error, reload, update: loaded.update } : loaded;
}
