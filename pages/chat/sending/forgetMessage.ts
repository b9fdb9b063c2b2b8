import type { Shell } from '#shell/kernel/shell.ts';
import { messageStore } from '../history/messageStore.ts';
import { channelOutbox, type OutgoingMessage } from './channelOutbox.ts';
import { channelStorage } from './channelStorage.ts';
import { outgoingFiles } from './outgoingFiles.ts';

/** For one that nobody has got, and whose writer has taken the words along. */
export function forgetMessage({ use }: Pick<Shell, 'use'>, message: OutgoingMessage): void {
  use(channelOutbox).remove(message.clientMessageId);
  use(messageStore).removeLocalMessage(message);
  use(outgoingFiles).discard(message, use(channelStorage));
}
