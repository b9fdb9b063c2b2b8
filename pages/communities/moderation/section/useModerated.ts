import { useCallback, useEffect, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';

export interface Loaded<Data> {
  readonly data?: Data;
  readonly failure?: unknown;
  reload(): void;
}

/** What moderators have to see afresh each time they look. `load` has to stay the same while its subject does. */
export function useModerated<Data>(load: () => Promise<ServiceResult<Data>>): Loaded<Data> {
  const [loaded, setLoaded] = useState<Omit<Loaded<Data>, 'reload'>>({});
  const [turn, setTurn] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new turn asks again
  useEffect(() => {
    let isOver = false;
    void load().then(answer => {
      if (!isOver) setLoaded(answer.ok ? { data: answer.data } : { failure: answer.error });
    });
    return () => {
      isOver = true;
    };
  }, [load, turn]);
  const reload = useCallback(() => setTurn(last => last + 1), []);
  return { ...loaded, reload };
}
