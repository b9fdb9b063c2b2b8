import type { MessageQuery } from '../messages/messagePage.ts';
import type { HistoryPage } from './channelHistory.ts';
import type { ChannelPlace } from './channelMessages.ts';
import type { ChannelSource } from './channelSource.ts';
import { toWorkspaceMessage } from './workspaceMessage.ts';

/** Reads a channel in all directions. Undefined when a page can't be read. */
export function createMessagePages({ listMessages }: Pick<ChannelSource, 'listMessages'>) {
  async function read(query: MessageQuery) {
    const answer = await listMessages(query);
    if (!answer.ok) return undefined;
    const { items, hasMore, limit } = answer.data;
    return { messages: items.map(toWorkspaceMessage), hasMore, limit };
  }

  async function readOlder(place: ChannelPlace, beforeSequence: number): Promise<HistoryPage | undefined> {
    const page = await read({ ...place, beforeSequence });
    return page && { messages: page.messages, hasOlder: page.hasMore, hasNewer: true };
  }

  async function readNewer(place: ChannelPlace, afterSequence: number): Promise<HistoryPage | undefined> {
    const page = await read({ ...place, afterSequence });
    return page && { messages: page.messages, hasOlder: true, hasNewer: page.hasMore };
  }

  return {
    readOlder,
    readNewer,

    async readNewest(place: ChannelPlace): Promise<HistoryPage | undefined> {
      const page = await read({ ...place });
      return page && { messages: page.messages, hasOlder: page.hasMore, hasNewer: false };
    },

    /** The newest page when it holds the message or the message can't be found, else those around it. */
    async readAround(place: ChannelPlace, messageId: string): Promise<HistoryPage | undefined> {
      const page = await read({ ...place, includeMessageId: messageId });
      if (!page) return undefined;
      const [target] = page.messages;
      // A message that lies further back stands before a full page.
      if (page.messages.length <= page.limit || !target || target.sequence === null) {
        return { messages: page.messages, hasOlder: page.hasMore, hasNewer: false };
      }
      const [older, newer] = await Promise.all([
        readOlder(place, target.sequence + 1),
        readNewer(place, target.sequence),
      ]);
      return older && newer && joinPages(older, newer);
    },
  };
}

/** Two pages that meet. */
export const joinPages = (older: HistoryPage, newer: HistoryPage): HistoryPage => ({
  messages: [...older.messages, ...newer.messages],
  hasOlder: older.hasOlder,
  hasNewer: newer.hasNewer,
});
