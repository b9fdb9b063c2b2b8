import type { Shell } from '#shell/start/createShell.ts';
import type { MessagePlace } from '../../history/channelMessages.ts';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';

export const findMessage = (
  { workspace }: Pick<Shell, 'workspace'>,
  { channelId, id }: MessagePlace,
): WorkspaceMessage | undefined =>
  workspace.messages
    .of(channelId)
    .getSnapshot()
    .messages.find(message => message.id === id);
