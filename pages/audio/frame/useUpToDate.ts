import { useEffect, useRef } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

/** Reads something for a view, and again whenever `news` is another record: the backend has told of a change. */
export function useUpToDate<Data>(
  key: string | undefined,
  news: unknown,
  load: () => Promise<ServiceResult<Data>>,
): Loaded<Data> {
  const loaded = useLoaded(key, load);
  const { reload } = loaded;
  const last = useRef(news);
  useEffect(() => {
    if (last.current === news) return;
    last.current = news;
    reload();
  }, [news, reload]);
  return loaded;
}
