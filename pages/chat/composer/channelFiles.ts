import { kept } from '#shell/kernel/kept.ts';
import { attachmentService } from '../files/attachmentService.ts';
import type { WorkspaceAttachment } from '../history/workspaceMessage.ts';
import type { UploadAnswer } from './stagedFiles.ts';
import { type ChannelOfPerson, removeFromChannel, storeInChannel } from './uploading/storeInChannel.ts';

/** Files for the messages of a channel. A window that may not store them has another one do it. */
export interface ChannelFiles {
  /** Stores a file and has it checked. One that is stored already is only checked again. */
  store(
    place: ChannelOfPerson,
    file: File,
    earlier: WorkspaceAttachment | undefined,
    signal?: AbortSignal,
  ): Promise<UploadAnswer<WorkspaceAttachment>>;
  /** Takes back what no message has. */
  remove(place: ChannelOfPerson, stored: WorkspaceAttachment): void;
}

export const channelFiles = kept(
  'channelFiles',
  ({ use }): ChannelFiles => ({
    store: (...file) => storeInChannel(use(attachmentService), ...file),
    remove: (_place, stored) => void removeFromChannel(stored),
  }),
);
