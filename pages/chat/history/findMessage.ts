import type { Shell } from '#shell/kernel/shell.ts';
import type { MessagePlace } from './channelMessages.ts';
import { messageStore } from './messageStore.ts';
import type { WorkspaceMessage } from './workspaceMessage.ts';

export const findMessage = (
  { use }: Pick<Shell, 'use'>,
  { channelId, id }: MessagePlace,
): WorkspaceMessage | undefined =>
  use(messageStore)
    .of(channelId)
    .getSnapshot()
    .messages.find(message => message.id === id);
