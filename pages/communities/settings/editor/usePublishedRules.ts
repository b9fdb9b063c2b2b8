import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { communityRulesService } from '../../guidelines/communityRulesService.ts';
import type { DraftRule } from './settingsDraft.ts';

/** The rules that a community has published. `keep` takes those that have just been stored. */
export function usePublishedRules(communityId: string) {
  const loaded = useLoaded<readonly DraftRule[]>(communityId, () =>
    communityRulesService.loadPublishedRules(communityId),
  );
  const hasFailed = useFailure(loaded) !== undefined;
  return {
    rules: loaded.data,
    hasFailed,
    retry: loaded.reload,
    keep: (rules: readonly DraftRule[] | undefined) => rules && loaded.update(() => rules),
  };
}
