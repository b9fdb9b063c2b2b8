import { loggingService } from '#core/logging/loggingService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { attachmentService } from '../files/attachmentService.ts';
import { uploadService } from '../files/uploadService.ts';
import type { OutgoingMessage } from './channelOutbox.ts';
import type { FileStorage, StoredFile, UploadWay } from './uploadFiles.ts';

/** Whose file it is, and for which channel. */
export type FileOwner = Pick<OutgoingMessage, 'communityId' | 'channelId' | 'authorId'>;

export interface ChannelStorage extends FileStorage {
  store(owner: FileOwner, file: File, way?: UploadWay): Promise<ServiceResult<StoredFile>>;
}

/** Where the files of channels lie. */
export const channelStorage = kept('channelStorage', ({ use }): ChannelStorage => {
  const files = use(attachmentService);
  return {
    async store({ communityId, channelId, authorId: userId }, file, way) {
      const upload = await uploadService.uploadImageAttachment({ communityId, channelId, userId, file, ...way });
      if (!upload.ok) return upload;
      const metadata = await files.createPendingAttachmentMetadata({ upload: upload.data });
      if (metadata.ok) return metadata;
      const removed = await uploadService.removePending(upload.data.storagePath);
      const { code } = metadata.error;
      loggingService.logWarn('Removed pending attachment after metadata failure', { code, removed });
      return metadata;
    },
    async check({ id, storagePath }) {
      const scan = await files.completePendingAttachmentSafetyCheck(id);
      return scan.ok ? files.createVerifiedAttachmentUrl(storagePath) : scan;
    },
    async remove({ storagePath }) {
      const isRemoved = await uploadService.removePending(storagePath);
      if (!isRemoved) loggingService.logWarn('Pending attachment cleanup failed');
    },
  };
});
