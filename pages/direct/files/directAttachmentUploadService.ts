import { sanitizeUploadFileName } from '#chat/files/uploadFileName.ts';
import type { FileStorage } from '#chat/sending/uploadFiles.ts';
import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { uploadOnce } from '#core/backend/uploadOnce.ts';
import { uploadProgress } from '#core/backend/uploadProgress.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { directFileRules } from './directFileRules.ts';
import { directMediaBucket } from './directFiles.ts';

const notStored = failure('UPLOAD_FAILED', 'Corvela could not upload this private media file. Try again.');
const notSafe = failure('UPLOAD_FAILED', 'Corvela could not verify this private media file. Retry the upload.');
const noAddress = failure('UPLOAD_FAILED', 'Corvela could not prepare a private media preview.');
/** In seconds. */
const addressLifetime = 3_600;

/** Where files lie that only those who talk can read. */
export const directAttachmentUploadService = kept('directAttachmentUploadService', (): FileStorage => {
  const { getClient } = serviceBackend;
  return {
    async store({ channelId: conversationId, authorId }, file, { onProgress }) {
      if (emergencyKillSwitches.isActive('disableUploads')) return failure('FEATURE_PAUSED');
      const content = await directFileRules.validateContent(file);
      if (!content.ok) return failure('UPLOAD_INVALID_TYPE', content.reason);
      const id = crypto.randomUUID();
      const storagePath = [conversationId, id, authorId, sanitizeUploadFileName(file.name)].join('/');
      const unfollow = uploadProgress.follow(directMediaBucket, storagePath, onProgress);
      const stored = await ask(
        getClient,
        ({ storage }) =>
          uploadOnce(
            storagePath,
            storage.from(directMediaBucket).upload(storagePath, file, { contentType: file.type, upsert: false }),
          ),
        notStored,
      );
      unfollow();
      return stored.ok ? { ok: true, data: { id, storagePath } } : stored;
    },

    async check({ storagePath }) {
      const scan = await ask(
        getClient,
        ({ functions }) =>
          functions.invoke<{ scanStatus?: string }>('complete-direct-message-attachment-scan', {
            body: { storagePath },
          }),
        notSafe,
        reply => (reply?.scanStatus === 'clean' ? reply : undefined),
      );
      if (!scan.ok) return scan;
      return ask(
        getClient,
        ({ storage }) => storage.from(directMediaBucket).createSignedUrl(storagePath, addressLifetime),
        noAddress,
        address => address.signedUrl,
      );
    },

    async remove({ storagePath }) {
      const answer = await getClient()?.storage.from(directMediaBucket).remove([storagePath]);
      if (answer?.error) loggingService.logWarn('Pending direct attachment cleanup failed');
    },
  };
});
