import { useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type OperatorDesk, operatorDesks } from '../operatorDesks.ts';
import { createFreshAnswers } from './freshAnswers.ts';

/** `unsure` is what was open until nobody could say any more whether it still is. */
export type Access = 'asking' | 'open' | 'unsure' | 'failed' | 'closed';

/** What the person may open, by what the backend said last. */
export function useDeskAccess() {
  const { features } = useShell();
  const [{ desks, answers }] = useState(() => ({
    desks: features.entriesOf(operatorDesks),
    answers: createFreshAnswers<readonly string[]>(),
  }));
  useEffect(() => answers.follow(desks.map(({ admit }) => admit)), [answers, desks]);
  const known = useStoreValue(answers);

  function stateOf({ admit, key }: OperatorDesk): Access {
    const answer = known.get(admit);
    if (!answer) return 'asking';
    if (answer.data) return !answer.data.includes(key) ? 'closed' : answer.error ? 'unsure' : 'open';
    return answer.error ? 'failed' : 'closed';
  }
  const states = new Set(desks.map(stateOf));
  const state = (['open', 'unsure', 'asking', 'failed'] as const).find(one => states.has(one)) ?? 'closed';
  const [wasOpen, setWasOpen] = useState(false);
  if (state === 'open' && !wasOpen) setWasOpen(true);

  return {
    desks,
    stateOf,
    /** Of the center: open as long as one of its desks is. */
    state,
    wasOpen,
    open: desks.filter(desk => stateOf(desk) === 'open'),
    /** Their names stay while nobody can say whether they are still open. */
    listed: desks.filter(desk => ['open', 'unsure'].includes(stateOf(desk))),
    renew: answers.renew,
  };
}
