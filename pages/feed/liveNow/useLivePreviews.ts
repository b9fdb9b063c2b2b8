import { type RefObject, useEffect, useState } from 'react';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { useNearView } from '#ui/lists/useNearView.ts';
import type { LivePreview, LiveShareSession, LiveShares } from './liveShares.ts';

const interval = 20_000;

/** Fresh frames of the streams, as long as somebody sees the band. Frames that have run out are gone. */
export function useLivePreviews(
  source: LiveShares,
  band: RefObject<Element | null>,
  shares: readonly Pick<LiveShareSession, 'id' | 'status'>[],
) {
  const isSeen = useNearView(band);
  const ids = shares.flatMap(({ id, status }) => (status === 'live' ? id : [])).join();
  const [frames, setFrames] = useState<ReadonlyMap<string, LivePreview>>(new Map());

  useEffect(() => {
    if (!ids || !isSeen) return;
    const reading = new AbortController();
    const read = async () => {
      const found = await source.readLivePreviews(ids.split(','), reading.signal);
      if (!reading.signal.aborted) setFrames(found);
    };
    void read();
    const rest = lookRegularly(read, interval);
    return () => {
      rest();
      reading.abort();
    };
  }, [source, ids, isSeen]);

  useEffect(() => {
    if (!frames.size) return;
    const next = Math.min(...[...frames.values()].map(({ expiresAt }) => expiresAt));
    const expire = () => setFrames(new Map([...frames].filter(([, { expiresAt }]) => expiresAt > Date.now())));
    const timer = setTimeout(expire, next + 10 - Date.now());
    return () => clearTimeout(timer);
  }, [frames]);
  return frames;
}
