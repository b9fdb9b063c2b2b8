import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { attachmentService } from '../files/attachmentService.ts';
import type { MessageAttachment } from '../files/messageAttachment.ts';
import { communityMessageNews, type LiveMessageListener } from '../live/communityMessageNews.ts';
import { messageExtrasService } from '../messages/messageExtrasService.ts';
import type { MessagePage, MessageQuery } from '../messages/messagePage.ts';
import { messageService } from '../messages/messageService.ts';
import { openedThreads } from '../messages/openedThreads.ts';
import { createThreadCounts } from '../messages/threadCounts.ts';
import type { WorkspaceMessage } from './workspaceMessage.ts';

/** Where the messages of channels come from. */
export interface ChannelSource {
  listMessages(query: MessageQuery): Promise<ServiceResult<MessagePage>>;
  /** The files of at most 100 messages. */
  listFiles(messageIds: readonly string[]): Promise<ServiceResult<readonly MessageAttachment[]>>;
  /** What hangs on messages, by message: polls, events and threads. An empty answer when it fails. */
  listExtras(messageIds: readonly string[]): Promise<ReadonlyMap<string, Partial<WorkspaceMessage>>>;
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
    listExtras: async ids => addThreads(ids, await messageExtrasService.list(ids)),
    follow: (communityId, listener) => (isSafe() ? () => {} : communityMessageNews.follow(communityId, listener)),
  };
});
