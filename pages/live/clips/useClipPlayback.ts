import { useEffect, useEffectEvent, useState } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import type { ClipMedia } from './clipRecords.ts';

/** How often a film that is shown may still be asked about. */
const checkPause = 15_000;

/**
 * The film under a key: undefined until it is there, null when it can't be played. It goes, and frees its memory, with
 * the key, with the screen, and when the person may no longer watch it. What a lost connection has taken comes back with it.
 */
export function useClipPlayback(
  key: string | undefined,
  load: (signal: AbortSignal) => Promise<ClipMedia | null>,
  canPlay?: (signal: AbortSignal) => Promise<boolean>,
): ClipMedia | null | undefined {
  const [kept, setKept] = useState<{ key: string; media: ClipMedia | null }>();
  const [turn, setTurn] = useState(0);
  useRetryWhenBack(() => {
    if (kept?.media !== null) return;
    setKept(undefined);
    setTurn(turn + 1);
  });
  const loadLatest = useEffectEvent(load);
  const mayGoOn = useEffectEvent(async (signal: AbortSignal) => canPlay?.(signal) ?? true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each turn loads anew
  useEffect(() => {
    if (key === undefined) return;
    const watching = new AbortController();
    const { signal } = watching;
    let url: string | undefined;
    const release = () => {
      if (url) URL.revokeObjectURL(url);
      url = undefined;
    };
    async function check() {
      // Without a network nobody can be asked, and what is in memory goes on.
      if (!url || !navigator.onLine || (await mayGoOn(signal)) || signal.aborted) return;
      release();
      setKept({ key: key!, media: null });
    }
    void loadLatest(signal).then(media => {
      url = media?.url;
      if (signal.aborted) release();
      else setKept({ key, media });
    });
    const timer = setInterval(check, checkPause);
    addEventListener('focus', check, { signal });
    return () => {
      watching.abort();
      clearInterval(timer);
      release();
    };
  }, [key, turn]);
  return kept?.key === key ? kept?.media : undefined;
}
