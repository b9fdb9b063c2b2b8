import { useCallback, useEffect, useState } from 'react';
import { communityRulesService } from '../../guidelines/communityRulesService.ts';
import type { DraftRule } from './settingsDraft.ts';

/** The rules that a community has published; a failed read can be tried again. */
export function usePublishedRules(communityId: string) {
  const [rules, setRules] = useState<readonly DraftRule[]>();
  const [attempt, setAttempt] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt reads them again
  useEffect(() => {
    let isWanted = true;
    communityRulesService.loadPublishedRules(communityId).then(answer => {
      if (!isWanted) return;
      setFailed(!answer.ok);
      if (answer.ok) setRules(answer.rules);
    });
    return () => {
      isWanted = false;
    };
  }, [communityId, attempt]);
  const retry = useCallback(() => setAttempt(count => count + 1), []);
  return { rules, hasFailed, retry, keep: setRules };
}
