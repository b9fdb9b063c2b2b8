import { useEffect, useEffectEvent, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { centerRouteKey } from '../centerRouteKey.ts';
import type { OperatorDesk, WaitingWork } from '../operatorDesks.ts';
import { createFreshAnswers } from './freshAnswers.ts';

/** What waits at these desks, as far as they tell and it is known. */
export function useOverviewQueueSummaries(desks: readonly OperatorDesk[]) {
  const [work] = useState(() => createFreshAnswers<WaitingWork>());
  const answers = useStoreValue(work);
  const follow = useEffectEvent(() => work.follow(desks.flatMap(({ readWaiting }) => readWaiting ?? [])));
  const names = desks.map(centerRouteKey).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: follows other desks as soon as others are open
  useEffect(() => follow(), [names]);
  return {
    renew: work.renew,
    at({ readWaiting }: OperatorDesk): WaitingWork | undefined {
      const { data, error } = (readWaiting && answers.get(readWaiting)) ?? {};
      return error ? undefined : data;
    },
    /** Nobody can say now what waits there. */
    isUnread({ readWaiting }: OperatorDesk): boolean {
      const { error, refusal } = (readWaiting && answers.get(readWaiting)) ?? {};
      return error !== undefined || (refusal !== undefined && refusal.code !== 'NOT_OFFERED');
    },
  };
}
