import { useState } from 'react';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { pushFailure, useCoreSocialError } from '#shell/notices/socialError.ts';

export interface Outcome {
  readonly isFailure: boolean;
  readonly text: string;
}

/** What became of the last thing that somebody did in a panel. */
export function useOutcome() {
  const explain = useCoreSocialError();
  const hasLeft = useHasLeft();
  const [outcome, setOutcome] = useState<Outcome>();
  return {
    outcome,
    /** Answers what the work gave, if it succeeded. */
    async report<Data>(work: Promise<ServiceResult<Data>>, success?: string): Promise<{ data: Data } | undefined> {
      setOutcome(undefined);
      const answer = await work;
      if (!answer.ok && hasLeft()) pushFailure(answer.error);
      else if (!answer.ok) setOutcome({ isFailure: true, text: explain(answer.error) });
      else if (success) setOutcome({ isFailure: false, text: success });
      return answer.ok ? answer : undefined;
    },
  };
}
