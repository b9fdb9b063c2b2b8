/*
 * Names the columns of a stored attachment and turns a row of them into the `MessageAttachment`
 * that the chat code reads. A query selects `attachmentColumns`, types its rows as `AttachmentRow`
 * and passes each through `mapAttachmentRow`, so a new column has to be added to all three.
 */
import type { MessageAttachment } from './messageAttachment.ts';

/**
 * Plain text to the compiler, so it isn't compared with `AttachmentRow`: a column left out here
 * arrives as undefined despite its type.
 */
export const attachmentColumns =
  'id, message_id, uploader_id, storage_path, file_name, mime_type, size_bytes, attachment_type, public_url, thumbnail_url, width, height, scan_status, status, created_at';

export interface AttachmentRow {
  id: string;
  message_id: string | null;
  uploader_id: string;
  storage_path: string;
  file_name: string;
  mime_type: string;
  size_bytes: number;
  attachment_type: MessageAttachment['attachmentType'];
  public_url: string | null;
  thumbnail_url: string | null;
  width: number | null;
  height: number | null;
  scan_status: string;
  status: MessageAttachment['status'];
  created_at: string;
}

export const mapAttachmentRow = (row: AttachmentRow): MessageAttachment => ({
  id: row.id,
  messageId: row.message_id,
  uploaderId: row.uploader_id,
  storagePath: row.storage_path,
  fileName: row.file_name,
  mimeType: row.mime_type,
  sizeBytes: row.size_bytes,
  attachmentType: row.attachment_type,
  publicUrl: row.public_url,
  thumbnailUrl: row.thumbnail_url,
  width: row.width,
  height: row.height,
  blurhashPlaceholder: null,
  scanStatus: row.scan_status,
  status: row.status,
  createdAt: row.created_at,
});
