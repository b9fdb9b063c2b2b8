import type { OpenedChannels } from '../history/channelMessages.ts';
import { type DeliveryStatus, hasFilesToUpload, type WorkspaceMessage } from '../history/workspaceMessage.ts';

/** A message that is about to go. Without a connection it waits, and behind another one that waits too. */
export function statusOfWaiting(
  messages: Pick<OpenedChannels, 'of'>,
  { channelId, attachments }: Pick<WorkspaceMessage, 'channelId' | 'attachments'>,
): DeliveryStatus {
  const isSlow = hasFilesToUpload({ attachments });
  const { messages: shown } = messages.of(channelId).getSnapshot();
  const isHeldUp =
    navigator.onLine === false ||
    shown.some(message => message.localStatus === 'queued_offline' && (isSlow || !hasFilesToUpload(message)));
  return isHeldUp ? 'queued_offline' : 'sending';
}
