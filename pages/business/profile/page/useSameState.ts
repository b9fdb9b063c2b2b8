import { useEffect, useEffectEvent } from 'react';
import type { Loaded } from '#core/loading/useLoaded.ts';
import type { Fresh } from '../../contract/businessCalls.ts';

type Part = Loaded<Fresh<{ readonly madeFrom: string }> | null>;

const stateOf = (part: Part) => (part.state === 'there' ? part.data?.data.madeFrom : undefined);

/**
 * Two parts of a page that were read before and after a change of their business would contradict each other: what the
 * one offers is gone from the other. Then both are read again, once.
 */
export function useSameState(one: Part, other: Part): void {
  const [first, second] = [stateOf(one), stateOf(other)];
  const reload = useEffectEvent(() => {
    one.reload();
    other.reload();
  });
  useEffect(() => {
    if (first && second && first !== second) reload();
  }, [first, second]);
}
