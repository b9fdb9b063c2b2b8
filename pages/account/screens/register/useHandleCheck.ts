import { useEffect, useState } from 'react';
import { checkHandleAvailability, type HandleAvailability } from '../../registration/registrationGateway.ts';
import { isValidHandleCandidate, normalizeHandleCandidate } from '../../registration/registrationRules.ts';

const pause = 350;

/** Asks for the typed name as soon as typing rests. Null until there is an answer for the very name that stands there. */
export function useHandleCheck(typed: string) {
  const candidate = isValidHandleCandidate(typed) ? normalizeHandleCandidate(typed) : null;
  const [answer, setAnswer] = useState<{ candidate: string; availability: HandleAvailability } | null>(null);
  const [attempt, setAttempt] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks again
  useEffect(() => {
    if (candidate === null) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const availability = await checkHandleAvailability(candidate).catch(() => 'UNKNOWN' as const);
      if (isCurrent) setAnswer({ candidate, availability });
    }, pause);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [candidate, attempt]);

  return {
    /** The name as it would be, or null while it can't be one. */
    candidate,
    availability: answer && answer.candidate === candidate ? answer.availability : null,
    retry() {
      setAnswer(null);
      setAttempt(attempt + 1);
    },
  };
}
