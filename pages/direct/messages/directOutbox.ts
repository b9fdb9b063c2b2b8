import type { OutgoingMessage } from '#chat/sending/channelOutbox.ts';
import { createOutbox } from '#core/messaging/outbox.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { kept } from '#shell/kernel/kept.ts';

export const directOutbox = kept('directOutbox', ({ userId }) =>
  createOutbox<OutgoingMessage>('zuvan.unsentDirectMessages.v1', createPersonalStorage(userId)),
);
