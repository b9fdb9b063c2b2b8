import { loggingService } from '#core/logging/loggingService.ts';
import { kept } from '#shell/kernel/kept.ts';
import { attachmentService } from '../../files/attachmentService.ts';
import { uploadService } from '../../files/uploadService.ts';
import type { FileStorage } from '../uploadFiles.ts';

/** Where the files of channels lie. */
export const channelStorage = kept('channelStorage', ({ use }): FileStorage => {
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
