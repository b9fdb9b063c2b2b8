import type { ServiceResult } from '#core/values/serviceResult.ts';

export interface UploadProgress {
  readonly percent: number;
  readonly stage: 'validating' | 'uploading' | 'finalizing';
}

export interface AttachmentUpload {
  readonly communityId: string;
  readonly channelId: string;
  readonly file: File;
  /** Who chose the file: nobody else may be signed in when it is sent. */
  readonly userId?: string | undefined;
  readonly signal?: AbortSignal | undefined;
  readonly onProgress?: ((progress: UploadProgress) => void) | undefined;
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

export interface UploadService {
  /** Also takes videos. */
  uploadImageAttachment(upload: AttachmentUpload): Promise<ServiceResult<AttachmentUploadResult>>;
  /** Takes back a file that no message has. Answers whether it is gone. */
  removePending(storagePath: string): Promise<boolean>;
}

export declare const uploadService: UploadService;
