import { type DemoCommunity, mockCommunities } from '#core/demo/mockCommunities.ts';
import type { OpenedChannels } from './channelMessages.ts';

/** With the demo data everything that was said is there from the start. */
export function showDemoMessages(messages: OpenedChannels): void {
  for (const { id: communityId, categories, messages: said } of mockCommunities) {
    const found = Map.groupBy(said, message => message.channelId);
    for (const { id: channelId } of categories.flatMap(category => category.channels)) {
      const page = { messages: (found.get(channelId) ?? []).map(toWorkspaceMessage), hasOlder: false, hasNewer: false };
      messages.replaceChannelMessages({ communityId, channelId }, page, { joins: false });
    }
  }
}

const toWorkspaceMessage = ({ attachments: _, ...message }: DemoCommunity['messages'][number]) => message;
