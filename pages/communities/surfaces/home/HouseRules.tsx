import { useEffect, useState } from 'react';
import { type CommunityRule, communityRulesService } from '../../guidelines/communityRulesService.ts';
import { PublishedRules } from '../../guidelines/PublishedRules.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';

/** What a community expects, for those who want to read it again. Nothing where it has no rules. */
export function HouseRules({ community }: { community: Pick<WorkspaceCommunity, 'id' | 'rulesVersion'> }) {
  const { id, rulesVersion } = community;
  const [rules, setRules] = useState<readonly CommunityRule[]>([]);
  useEffect(() => {
    let isOver = false;
    void communityRulesService.loadPublishedRules(id).then(answer => !isOver && answer.ok && setRules(answer.rules));
    return () => {
      isOver = true;
    };
  }, [id]);
  return rules.length > 0 && <PublishedRules rules={rules} version={rulesVersion} />;
}
