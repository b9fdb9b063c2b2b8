import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { attachmentService } from '../files/attachmentService.ts';
import type { MessageAttachment } from '../files/messageAttachment.ts';
import { communityMessageNews, type LiveMessageListener } from '../live/communityMessageNews.ts';
import { messageExtrasService } from '../messages/messageExtrasService.ts';
import type { MessagePage, MessageQuery } from '../messages/messagePage.ts';
import { messageReactionService } from '../messages/messageReactionService.ts';
import { messageService } from '../messages/messageService.ts';
import { openedThreads } from '../messages/openedThreads.ts';
import { createThreadCounts } from '../messages/threadCounts.ts';
import type { WorkspaceMessage } from './workspaceMessage.ts';

export interface FoundExtras {
  /** By message. */
  readonly found: ReadonlyMap<string, Partial<WorkspaceMessage>>;
  /** Otherwise something couldn't be read, and may be there all the same. */
  readonly isWhole: boolean;
}

/** Where the messages of channels come from. */
export interface ChannelSource {
  listMessages(query: MessageQuery): Promise<ServiceResult<MessagePage>>;
  /** The files of at most 100 messages. */
  listFiles(messageIds: readonly string[]): Promise<ServiceResult<readonly MessageAttachment[]>>;
  /** For pages that don't tell the reactions of their messages, where they should. */
  listReactions?(messageIds: readonly string[]): Promise<FoundExtras>;
  /** What hangs on messages: polls, events and threads. */
  listExtras(messageIds: readonly string[]): Promise<FoundExtras>;
  /** Tells what happens in all channels of a community that the person can see. */
  follow(communityId: string, listener: LiveMessageListener): () => void;
}

const noMessages = { items: [], nextCursor: null, previousCursor: null, hasMore: false, limit: 50 };

/** In safe mode channels stay empty: nobody is asked to fill them. */
export const channelSource = kept('channelSource', ({ use }): ChannelSource => {
  const addThreads = createThreadCounts({ ...serviceBackend, opened: openedThreads });
  const isSafe = () => safeModeService.getStartupState().active;
  return {
    listMessages: async query => (isSafe() ? { ok: true, data: noMessages } : use(messageService).listMessages(query)),
    listFiles: use(attachmentService).listForMessages,
    async listReactions(ids) {
      const summaries = await messageReactionService.listSummaries(ids);
      const found = new Map<string, Partial<WorkspaceMessage>>();
      for (const [id, all] of Map.groupBy(summaries.ok ? summaries.data : [], summary => summary.messageId)) {
        found.set(id, { reactions: all.map(({ messageId: _, ...reaction }) => reaction) });
      }
      return { found, isWhole: summaries.ok };
    },
    async listExtras(ids) {
      const extras = await messageExtrasService.list(ids);
      return addThreads(ids, { found: extras.ok ? extras.data : new Map(), isWhole: extras.ok });
    },
    follow: (communityId, listener) => (isSafe() ? () => {} : communityMessageNews.follow(communityId, listener)),
  };
});
