import { useEffect, useEffectEvent, useState } from 'react';
import type { ClipMedia } from '../../clips/clipRecords.ts';

export type LoadFilm = (signal: AbortSignal) => Promise<ClipMedia | null>;

/** Undefined while it loads, null when there is none. */
export function usePreviewFilm(load: LoadFilm): ClipMedia | null | undefined {
  const [film, setFilm] = useState<ClipMedia | null>();
  const begin = useEffectEvent(load);
  useEffect(() => {
    const reading = new AbortController();
    let made: ClipMedia | null = null;
    void begin(reading.signal).then(answer => {
      made = answer;
      if (reading.signal.aborted) release(answer);
      else setFilm(answer);
    });
    return () => {
      reading.abort();
      release(made);
    };
  }, []);
  return film;
}

const release = (film: ClipMedia | null) => film && URL.revokeObjectURL(film.url);
