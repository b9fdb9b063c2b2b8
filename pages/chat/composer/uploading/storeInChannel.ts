import { loggingService } from '#core/logging/loggingService.ts';
import type { AttachmentService } from '../../files/attachmentService.ts';
import { uploadService } from '../../files/uploadService.ts';
import { toWorkspaceAttachment, type WorkspaceAttachment } from '../../history/workspaceMessage.ts';
import type { UploadAnswer } from '../stagedFiles.ts';

export interface ChannelOfPerson {
  readonly communityId: string;
  readonly channelId: string;
  readonly userId: string;
}

export async function storeInChannel(
  files: AttachmentService,
  place: ChannelOfPerson,
  file: File,
  earlier: WorkspaceAttachment | undefined,
  signal?: AbortSignal,
): Promise<UploadAnswer<WorkspaceAttachment>> {
  const stored = earlier ? { ok: true as const, data: earlier } : await store(file, place, files, signal);
  if (!stored.ok || signal?.aborted) return stored;
  return check(stored.data, files, { forceRefresh: earlier !== undefined });
}

async function store(
  file: File,
  place: ChannelOfPerson,
  files: AttachmentService,
  signal: AbortSignal | undefined,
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
