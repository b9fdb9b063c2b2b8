import { type DemoCommunity, mockCommunities } from '#core/demo/mockCommunities.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { createFirstRoles } from '../rules/firstRoles.ts';

/** With the demo data everything is there from the start, and nothing is loaded. */
export const listDemoCommunities = (): WorkspaceCommunity[] => mockCommunities.map(toWorkspaceCommunity);

const toWorkspaceCommunity = ({ messages: _, ...community }: DemoCommunity): WorkspaceCommunity => ({
  ...community,
  roles: createFirstRoles(community.id, community.kind),
  structureStatus: 'ready',
});
