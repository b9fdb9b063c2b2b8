import { useState } from 'react';
import type { PlainResult } from '#core/values/plainResult.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { translateExpressionRefusal } from './expressionRefusals.ts';

export interface Outcome {
  readonly isFailure: boolean;
  readonly text: string;
}

/** What became of the last thing that somebody did in a panel. */
export function useOutcome() {
  const locale = useLocale();
  const [outcome, setOutcome] = useState<Outcome>();
  return {
    outcome,
    /** Answers what the work gave, if it succeeded. */
    async report<Data>(work: Promise<PlainResult<Data>>, success?: string): Promise<{ data: Data } | undefined> {
      setOutcome(undefined);
      const answer = await work;
      if (!answer.ok) setOutcome({ isFailure: true, text: translateExpressionRefusal(answer.message, locale) });
      else if (success) setOutcome({ isFailure: false, text: success });
      return answer.ok ? answer : undefined;
    },
  };
}
