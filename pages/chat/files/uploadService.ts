import { ask } from '#core/backend/ask.ts';
import { noBackend, readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uploadOnce } from '#core/backend/uploadOnce.ts';
import { uploadProgress } from '#core/backend/uploadProgress.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { attachmentPreviewProcessor } from './attachmentPreviewProcessor.ts';
import { type FileService, fileService } from './fileService.ts';
import { sanitizeUploadFileName } from './uploadFileName.ts';

interface AttachmentUpload {
  readonly communityId: string;
  readonly channelId: string;
  readonly file: File;
  /** Who chose the file: nobody else may be signed in when it is sent. */
  readonly userId?: string | undefined;
  readonly signal?: AbortSignal | undefined;
  /** Hears how much of the file has left this computer, from 0 to 1. */
  readonly onProgress?: ((share: number) => void) | undefined;
}

/** A stored file that no message has yet. */
export interface AttachmentUploadResult {
  readonly bucket: 'message-attachments';
  readonly userId: string;
  readonly storagePath: string;
  readonly fileName: string;
  readonly mimeType: string;
  readonly attachmentType: 'image' | 'video';
  readonly sizeBytes: number;
  readonly publicUrl: string | null;
  readonly thumbnailUrl: string | null;
  readonly thumbnailStoragePath: string | null;
  readonly width: number | null;
  readonly height: number | null;
  readonly blurhashPlaceholder: string | null;
  readonly scanStatus: 'pending';
}

interface UploadTarget {
  readonly path: string;
  readonly token: string;
}

export interface UploadService {
  /** Also takes videos. */
  uploadImageAttachment(upload: AttachmentUpload): Promise<ServiceResult<AttachmentUploadResult>>;
  /** Takes back a file that no message has. Answers whether it is gone. */
  removePending(storagePath: string): Promise<boolean>;
}

interface UploadNeeds extends Pick<ServiceBackend, 'getClient'> {
  readonly files: Pick<FileService, 'validate' | 'validateContent'>;
  /** The service's operators have turned uploads off. */
  readonly areDisabled: () => boolean;
}

const bucket = 'message-attachments';
const canceled = failure('UPLOAD_CANCELED', 'Upload canceled.');
const notAuthorized = failure('UPLOAD_FAILED', 'Corvela could not authorize this attachment upload.');
const notAllowed = failure('MESSAGE_SEND_FORBIDDEN', 'The person may send no files there.');
const notStored = failure('UPLOAD_FAILED', 'Corvela could not upload this attachment to protected storage.');

export function createUploadService({ getClient, files, areDisabled }: UploadNeeds): UploadService {
  async function check({ communityId, channelId, file }: AttachmentUpload) {
    if (!communityId.trim()) return failure('VALIDATION_ERROR', 'Community ID is required.');
    if (!channelId.trim()) return failure('VALIDATION_ERROR', 'Channel ID is required.');
    if (areDisabled()) return failure('FEATURE_PAUSED');
    const verdict = files.validate(file);
    if (!verdict.ok) return failure('VALIDATION_ERROR', verdict.reason);
    const content = await files.validateContent(file);
    return content.ok ? undefined : failure('UPLOAD_INVALID_TYPE', content.reason);
  }

  /** The backend chooses the place. */
  function authorize({ communityId, channelId, file }: AttachmentUpload) {
    const fileName = sanitizeUploadFileName(file.name);
    const body = { communityId, channelId, fileName, mimeType: file.type, sizeBytes: file.size };
    return ask(
      getClient,
      ({ functions }) => functions.invoke<Partial<UploadTarget>>('create-message-attachment-upload', { body }),
      notAuthorized,
      reply => (reply?.path && reply.token ? { path: reply.path, token: reply.token } : undefined),
    );
  }

  return {
    async uploadImageAttachment(upload) {
      const { file, signal, onProgress } = upload;
      const refusal = await check(upload);
      if (signal?.aborted) return canceled;
      if (refusal) return refusal;
      const client = getClient();
      if (!client) return noBackend();
      const userId = await readOwnId(client);
      if (!userId) return failure('AUTH_REQUIRED', 'Sign in before uploading attachments.');
      if (upload.userId?.trim() && upload.userId.trim() !== userId) {
        return failure('AUTH_REQUIRED', 'Your session changed while the attachment was preparing. Retry the image.');
      }

      const target = await authorize(upload);
      if (!target.ok) return target.error.code === 'PERMISSION_DENIED' ? notAllowed : target;
      if (signal?.aborted) return canceled;
      onProgress?.(0);
      const { path, token } = target.data;
      const unfollow = onProgress && uploadProgress.follow(bucket, path, onProgress);
      const stored = await ask(
        getClient,
        ({ storage }) =>
          uploadOnce(
            path,
            storage.from(bucket).uploadToSignedUrl(path, token, file, { contentType: file.type, upsert: false }),
          ),
        notStored,
      );
      unfollow?.();
      if (signal?.aborted) {
        if (stored.ok) await client.storage.from(bucket).remove([path]);
        return canceled;
      }
      if (!stored.ok) return stored;
      return { ok: true, data: describeUpload(file, path, userId) };
    },

    async removePending(storagePath) {
      const path = storagePath.trim().replaceAll('\\', '/');
      if (!path.includes('/pending/')) return false;
      const reply = await getClient()?.storage.from(bucket).remove([path]);
      return reply !== undefined && !reply.error;
    },
  };
}

export const uploadService = createUploadService({
  ...serviceBackend,
  files: fileService,
  areDisabled: () => emergencyKillSwitches.isActive('disableUploads'),
});

function describeUpload(file: File, storagePath: string, userId: string): AttachmentUploadResult {
  const preview = attachmentPreviewProcessor.createNativePreviewMetadata({ storagePath, mimeType: file.type });
  const { thumbnailUrl, thumbnailStoragePath, width, height, blurhashPlaceholder } = preview;
  return {
    bucket,
    userId,
    storagePath,
    fileName: sanitizeUploadFileName(file.name),
    mimeType: file.type,
    attachmentType: file.type.startsWith('video/') ? 'video' : 'image',
    sizeBytes: file.size,
    publicUrl: null,
    thumbnailUrl,
    thumbnailStoragePath,
    width,
    height,
    blurhashPlaceholder,
    scanStatus: 'pending',
  };
}
