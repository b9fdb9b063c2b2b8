import { useEffect, useEffectEvent, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { centerRouteKey } from '../centerRouteKey.ts';
import type { OperatorDesk, WaitingWork } from '../operatorDesks.ts';
import { createFreshAnswers } from './freshAnswers.ts';

const nothing: WaitingWork = { count: 0, first: [] };

/** What waits at these desks, as far as they tell and it is known. */
export function useOverviewQueueSummaries(desks: readonly OperatorDesk[]) {
  const [work] = useState(() => createFreshAnswers<WaitingWork>());
  const answers = useStoreValue(work);
  const follow = useEffectEvent(() => work.follow(desks.flatMap(({ readWaiting }) => readWaiting ?? [])));
  const names = desks.map(centerRouteKey).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: follows other desks as soon as others are open
  useEffect(() => follow(), [names]);

  function at({ readWaiting }: OperatorDesk): WaitingWork | undefined {
    const { data, error, refusal } = (readWaiting && answers.get(readWaiting)) ?? {};
    // Where the backend has no such list, nobody has to wait for one.
    if (refusal?.code === 'NOT_OFFERED') return nothing;
    return error ? undefined : data;
  }
  return {
    renew: work.renew,
    at,
    /** Nobody can say now all that waits there. */
    isUnread(desk: OperatorDesk): boolean {
      const isAnswered = desk.readWaiting !== undefined && answers.has(desk.readWaiting);
      const work = at(desk);
      return isAnswered && (!work || work.isPart === true);
    },
  };
}
