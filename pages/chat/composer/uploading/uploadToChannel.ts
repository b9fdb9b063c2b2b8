import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import type { AttachmentService } from '../../files/attachmentService.ts';
import { uploadService } from '../../files/uploadService.ts';
import { toWorkspaceAttachment, type WorkspaceAttachment } from '../../history/workspaceMessage.ts';
import type { Upload, UploadAnswer } from '../stagedFiles.ts';

export interface ChannelOfPerson {
  readonly communityId: string;
  readonly channelId: string;
  readonly userId: string;
}

/** Storage doesn't tell how far it is, so the bar moves on by itself and waits before the end. */
const progressPause = 140;
const progressStep = 18;
const lastProgress = 92;

/** Stores a file for a message of this channel and has it checked. */
export const uploadToChannel =
  (place: ChannelOfPerson, files: AttachmentService): Upload<WorkspaceAttachment> =>
  async (staged, { signal, onProgress }) => {
    const { attachment: earlier, file } = staged;
    let progress = earlier ? 55 : 12;
    onProgress(progress);
    const ticker = setInterval(() => {
      progress = Math.min(progress + progressStep, lastProgress);
      onProgress(progress);
    }, progressPause);
    try {
      const stored = earlier ? { ok: true as const, data: earlier } : await store(file, place, files, signal);
      if (!stored.ok || signal.aborted) return stored;
      const checked = await check(stored.data, files, { forceRefresh: earlier !== undefined });
      if (checked.ok && !earlier) {
        const sizeBucket = file.size < 1024 ** 2 ? 'under_1mb' : '1mb_plus';
        analyticsService.trackEvent('upload_success', { kind: checked.data.type, sizeBucket });
      }
      return checked;
    } finally {
      clearInterval(ticker);
    }
  };

async function store(
  file: File,
  place: ChannelOfPerson,
  files: AttachmentService,
  signal: AbortSignal,
): Promise<UploadAnswer<WorkspaceAttachment>> {
  const upload = await uploadService.uploadImageAttachment({ ...place, file, signal });
  if (!upload.ok) return upload;
  const metadata = await files.createPendingAttachmentMetadata({ upload: upload.data });
  if (metadata.ok) return { ok: true, data: toWorkspaceAttachment(metadata.data) };
  const removed = await uploadService.removePending(upload.data.storagePath);
  loggingService.logWarn('Removed pending attachment after metadata failure', { code: metadata.error.code, removed });
  return metadata;
}

async function check(
  stored: WorkspaceAttachment,
  files: AttachmentService,
  options: { readonly forceRefresh: boolean },
): Promise<UploadAnswer<WorkspaceAttachment>> {
  const scan = await files.completePendingAttachmentSafetyCheck(stored.id);
  if (!scan.ok) return { ...scan, stored };
  const address = await files.createVerifiedAttachmentUrl(stored.storagePath, options);
  if (!address.ok) return { ...address, stored };
  return { ok: true, data: { ...stored, scanStatus: scan.data, url: address.data, publicUrl: address.data } };
}

export async function removeFromChannel({ storagePath }: WorkspaceAttachment): Promise<void> {
  const isRemoved = await uploadService.removePending(storagePath);
  if (!isRemoved) loggingService.logWarn('Pending attachment cleanup failed');
}
