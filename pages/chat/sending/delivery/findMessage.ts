import type { Shell } from '#shell/kernel/shell.ts';
import type { MessagePlace } from '../../history/channelMessages.ts';
import { messageStore } from '../../history/messageStore.ts';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';

export const findMessage = (
  { use }: Pick<Shell, 'use'>,
  { channelId, id }: MessagePlace,
): WorkspaceMessage | undefined =>
  use(messageStore)
    .of(channelId)
    .getSnapshot()
    .messages.find(message => message.id === id);
