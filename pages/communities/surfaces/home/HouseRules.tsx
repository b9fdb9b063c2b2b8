import { useLoaded } from '#core/loading/useLoaded.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { communityRulesService } from '../../guidelines/communityRulesService.ts';
import { PublishedRules } from '../../guidelines/PublishedRules.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';

/** What a community expects, for those who want to read it again. Nothing where it has no rules. */
export function HouseRules({ community }: { community: Pick<WorkspaceCommunity, 'id' | 'rulesVersion'> }) {
  const { id, rulesVersion } = community;
  const rules = useLoaded(id, () => communityRulesService.loadPublishedRules(id));
  return (
    <WhenLoaded loaded={rules} skeleton={null} empty={null}>
      {all => <PublishedRules rules={all} version={rulesVersion} />}
    </WhenLoaded>
  );
}
