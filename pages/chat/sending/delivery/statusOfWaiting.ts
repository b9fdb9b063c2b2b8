import type { Shell } from '#shell/kernel/shell.ts';
import type { ChannelPlace } from '../../history/channelMessages.ts';
import { messageStore } from '../../history/messageStore.ts';
import type { DeliveryStatus } from '../../history/workspaceMessage.ts';

/** A message that is about to go. Without a connection it waits, and behind another one that waits too. */
export function statusOfWaiting({ use }: Pick<Shell, 'use'>, { channelId }: ChannelPlace): DeliveryStatus {
  const { messages } = use(messageStore).of(channelId).getSnapshot();
  const isHeldUp = navigator.onLine === false || messages.some(message => message.localStatus === 'queued_offline');
  return isHeldUp ? 'queued_offline' : 'sending';
}
