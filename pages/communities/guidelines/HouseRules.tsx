import type { ReactNode } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { communityRulesService } from './communityRulesService.ts';
import { PublishedRules } from './PublishedRules.tsx';

interface HouseRulesProps {
  community: Pick<WorkspaceCommunity, 'id' | 'rulesVersion'>;
  /** Holds their place while they are awaited. */
  skeleton?: ReactNode;
  /** What stands there when the community has none. */
  empty?: ReactNode;
}

/** What a community expects, for those who want to read it again. */
export function HouseRules({ community, skeleton = null, empty = null }: HouseRulesProps) {
  const { id, rulesVersion } = community;
  const rules = useLoaded(id, () => communityRulesService.loadPublishedRules(id));
  return (
    <WhenLoaded loaded={rules} skeleton={skeleton} empty={empty}>
      {all => <PublishedRules rules={all} version={rulesVersion} />}
    </WhenLoaded>
  );
}
