import type { MessagePlace } from '../../communities/messageStore.ts';
import type { WorkspaceMessage } from '../../communities/workspaceMessage.ts';
import type { Shell } from '../../kernel/shell.ts';

export const findMessage = (
  { workspace }: Pick<Shell, 'workspace'>,
  { channelId, id }: MessagePlace,
): WorkspaceMessage | undefined =>
  workspace.messages
    .of(channelId)
    .getSnapshot()
    .messages.find(message => message.id === id);
