import { createMessageOutbox } from '#chat/sending/channelOutbox.ts';
import { kept } from '#shell/kernel/kept.ts';

export const directOutbox = kept('directOutbox', ({ userId }) =>
  createMessageOutbox('zuvan.unsentDirectMessages.v1', userId),
);
