import type { Upload } from '#chat/composer/stagedFiles.ts';
import { fileService } from '#chat/files/fileService.ts';
import { sanitizeUploadFileName } from '#chat/files/uploadFileName.ts';
import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { directMediaBucket } from './directFiles.ts';

const canceled = failure('UPLOAD_CANCELED', 'Upload canceled.');
const notStored = failure('UPLOAD_FAILED', 'Corvela could not upload this private media file. Try again.');
const notSafe = failure('UPLOAD_FAILED', 'Corvela could not verify this private media file. Retry the upload.');
const noAddress = failure('UPLOAD_FAILED', 'Corvela could not prepare a private media preview.');
/** In seconds. */
const addressLifetime = 3_600;

interface Uploader {
  /** Whatever has the file checked: small windows may not ask for that themselves. */
  verify(storagePath: string): ReturnType<typeof verifyUpload>;
  readonly conversationId: string;
  readonly userId: string;
}

/** Has a stored file checked, and answers its address. */
export async function verifyUpload(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  storagePath: string,
): Promise<ServiceResult<string>> {
  const scan = await ask(
    getClient,
    ({ functions }) =>
      functions.invoke<{ scanStatus?: string }>('complete-direct-message-attachment-scan', { body: { storagePath } }),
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
}

/** Stores a file where only the two can read it, and has it checked. What fails leaves nothing behind. */
export function uploadToConversation(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { verify, conversationId, userId }: Uploader,
): Upload<WorkspaceAttachment> {
  return async ({ file }, { signal, onProgress }) => {
    if (emergencyKillSwitches.isActive('disableUploads')) return failure('FEATURE_PAUSED');
    onProgress(8);
    const content = isSound(file) ? { ok: true as const } : await fileService.validateContent(file);
    if (!content.ok) return failure('VALIDATION_ERROR', content.reason);
    if (signal.aborted) return canceled;
    const id = crypto.randomUUID();
    const storagePath = [conversationId, id, userId, sanitizeUploadFileName(file.name)].join('/');
    onProgress(24);
    const stored = await ask(
      getClient,
      ({ storage }) =>
        storage.from(directMediaBucket).upload(storagePath, file, { contentType: file.type, upsert: false }),
      notStored,
    );
    if (!stored.ok) return stored;
    onProgress(86);
    const address = signal.aborted ? canceled : await verify(storagePath);
    if (!address.ok || signal.aborted) {
      await removeFromConversation({ getClient }, { storagePath });
      return address.ok ? canceled : address;
    }
    const { width, height } = await measure(file);
    const url = address.data;
    return {
      ok: true,
      data: {
        ...{
          id,
          storagePath,
          url,
          publicUrl: url,
          thumbnailUrl: null,
          mimeType: file.type,
          sizeBytes: file.size,
          alt: file.name,
        },
        type: isSound(file) ? 'audio' : file.type.startsWith('video/') ? 'video' : 'image',
        ...(width && height && { width, height }),
        blurhashPlaceholder: null,
        scanStatus: 'clean',
      },
    };
  };
}

/** Comes from this page's own recorder. */
const isSound = (file: File) => file.type.startsWith('audio/');

const mostSoundBytes = 15 * 1024 ** 2;

/** What may be sent to one person: all that channels take, and what was spoken. */
export const directFileRules = {
  ...fileService,
  validate(file: File): ReturnType<typeof fileService.validate> {
    if (!isSound(file)) return fileService.validate(file);
    if (file.size <= mostSoundBytes) return { ok: true };
    const reason = 'Audio is larger than the 15 MB limit.';
    return { ok: false, code: 'FILE_TOO_LARGE', reason, maximumBytes: mostSoundBytes };
  },
};

/** For a file that no message has. */
export async function removeFromConversation(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { storagePath }: Pick<WorkspaceAttachment, 'storagePath'>,
): Promise<void> {
  const answer = await getClient()?.storage.from(directMediaBucket).remove([storagePath]);
  if (answer?.error) loggingService.logWarn('Pending direct attachment cleanup failed');
}

/** Keeps the room that the picture needs. Videos tell it themselves. */
async function measure(file: File): Promise<{ width?: number; height?: number }> {
  if (!file.type.startsWith('image/')) return {};
  const picture = await createImageBitmap(file).catch(() => undefined);
  if (!picture) return {};
  const { width, height } = picture;
  picture.close();
  return { width, height };
}
