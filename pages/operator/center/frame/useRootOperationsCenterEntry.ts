import { useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Admission } from '../admission.ts';
import { deskLists } from '../deskLists.ts';
import { type OperatorDesk, operatorDesks } from '../operatorDesks.ts';
import { wantsSecondFactor } from '../wantsSecondFactor.ts';
import { createFreshAnswers } from './freshAnswers.ts';

/**
 * `unsure` is what was open until nobody could say any more whether it still is; `locked` is what the backend doesn't
 * open before the person has signed in with a second factor.
 */
export type Access = 'asking' | 'open' | 'unsure' | 'locked' | 'failed' | 'closed';

/** Where the backend refuses whoever isn't an operator. Other lists may be empty for anybody. */
const entries: ReadonlySet<string> = new Set(['core', 'business']);

/** What the person may open, by what the backend said last. */
export function useRootOperationsCenterEntry() {
  const { features } = useShell();
  const [{ desks, answers }] = useState(() => ({
    desks: features.entriesOf(operatorDesks),
    answers: createFreshAnswers<Admission>(),
  }));
  useEffect(() => answers.follow(desks.map(({ admit }) => admit)), [answers, desks]);
  const known = useStoreValue(answers);

  function checkRootRoutePermission({ admit, key }: OperatorDesk): Access {
    const answer = known.get(admit);
    if (!answer) return 'asking';
    if (answer.data) return !answer.data.open.includes(key) ? 'closed' : answer.error ? 'unsure' : 'open';
    if (answer.refusal) return wantsSecondFactor(answer.refusal) ? 'locked' : 'closed';
    return 'failed';
  }
  /** What was known is too old, as after a computer has slept, and the next answer is on its way. */
  function isRenewing({ admit }: OperatorDesk): boolean {
    const { data, error } = known.get(admit) ?? {};
    return data !== undefined && error?.code === 'READ_EXPIRED';
  }
  const states = new Set(desks.map(checkRootRoutePermission));
  const state = (['open', 'unsure', 'asking', 'locked', 'failed'] as const).find(one => states.has(one)) ?? 'closed';
  const [wasOpen, setWasOpen] = useState(false);
  if (state === 'open' && !wasOpen) setWasOpen(true);

  return {
    desks,
    checkRootRoutePermission,
    isRenewing,
    /** Of the center: open as long as one of its desks is. */
    state,
    wasOpen,
    /** The backend hasn't said of each desk whether it is open. */
    isPartlyAsked: states.has('asking'),
    /** The backend knows the person as an operator, and opens nothing to them now. */
    isEmpty:
      state === 'closed' && desks.some(({ admit, namespace }) => entries.has(namespace) && known.get(admit)?.data),
    /** The backend has no such desk yet. */
    isUnready({ admit, key }: OperatorDesk): boolean {
      const { data, refusal } = known.get(admit) ?? {};
      return refusal?.code === 'NOT_OFFERED' || data?.unready?.includes(key) === true;
    },
    maySearch: ({ admit, key }: OperatorDesk) => known.get(admit)?.data?.searchable?.includes(key) === true,
    open: desks.filter(desk => checkRootRoutePermission(desk) === 'open'),
    /** Nobody can say now whether these are open to the person, so they may miss some. */
    unsure: desks.filter(desk => ['unsure', 'failed'].includes(checkRootRoutePermission(desk)) && !isRenewing(desk)),
    locked: desks.filter(desk => checkRootRoutePermission(desk) === 'locked'),
    /** Their names stay while nobody can say whether they are still open. */
    listed: desks.filter(desk => ['open', 'unsure', 'locked'].includes(checkRootRoutePermission(desk))),
    renew() {
      deskLists.forget();
      answers.renew();
    },
  };
}
