/** A file that came with a message, as the backend stores it. */
export interface MessageAttachment {
  readonly id: string;
  /** Null until the message is sent. */
  readonly messageId: string | null;
  readonly uploaderId: string;
  readonly storagePath: string;
  readonly fileName: string;
  readonly mimeType: string;
  readonly sizeBytes: number;
  readonly attachmentType: 'image' | 'video';
  readonly publicUrl: string | null;
  readonly thumbnailUrl: string | null;
  readonly width: number | null;
  readonly height: number | null;
  readonly blurhashPlaceholder: string | null;
  /** Anything but "pending", "clean" and "skipped_development" means that the file is blocked. */
  readonly scanStatus: string;
  readonly status: 'pending' | 'attached';
  readonly createdAt: string;
}
