import type { MessageStore } from '#chat/history/channelMessages.ts';
import { type DemoCommunity, mockCommunities } from '#core/demo/mockCommunities.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { createFirstRoles } from '../rules/firstRoles.ts';
import type { CommunityStore } from './communityList.ts';

/** With the demo data everything is there from the start, and nothing is loaded. */
export function showDemoCommunities(communities: CommunityStore, messages: MessageStore): void {
  communities.replaceCommunities(mockCommunities.map(toWorkspaceCommunity));
  for (const { id: communityId, categories, messages: said } of mockCommunities) {
    const found = Map.groupBy(said, message => message.channelId);
    for (const { id: channelId } of categories.flatMap(category => category.channels)) {
      const page = { messages: (found.get(channelId) ?? []).map(toWorkspaceMessage), hasOlder: false, hasNewer: false };
      messages.replaceChannelMessages({ communityId, channelId }, page, { joins: false });
    }
  }
}

const toWorkspaceCommunity = ({ messages: _, ...community }: DemoCommunity): WorkspaceCommunity => ({
  ...community,
  roles: createFirstRoles(community.id, community.kind),
  structureStatus: 'ready',
});

const toWorkspaceMessage = ({ attachments: _, ...message }: DemoCommunity['messages'][number]) => message;
