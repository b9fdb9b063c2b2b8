import { createOutbox } from '#core/messaging/outbox.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { ChannelPlace } from '../history/channelMessages.ts';
import { hasFilesToUpload, type IncomingMessage, type SendAttempt } from '../history/workspaceMessage.ts';

/** A message of one's own that stands in its channel and isn't sent yet. */
export type OutgoingMessage = IncomingMessage &
  ChannelPlace & {
    readonly clientMessageId: string;
    readonly sendAttempt: SendAttempt;
    /** It goes once somebody has agreed to read it, which may take them weeks. */
    readonly awaitsConsent?: boolean;
  };

/** For messages with files. Texts needn't wait until these are uploaded. */
export const createMessageOutbox = (name: string, userId: string) =>
  createOutbox<OutgoingMessage>(
    { name, toStored: withoutAddresses, isSlow: hasFilesToUpload },
    createPersonalStorage(userId),
  );

export const channelOutbox = kept('channelOutbox', ({ userId }) =>
  createMessageOutbox('zuvan.unsentMessages.v1', userId),
);

/** Whoever has the address of a file can open it, so it is not kept on the device. Views ask for a new one. */
const withoutAddresses = (message: OutgoingMessage): OutgoingMessage => ({
  ...message,
  attachments: message.attachments?.map(file => ({ ...file, url: '', publicUrl: null, thumbnailUrl: null })),
});
