export interface DirectAttachment {
  readonly id: string;
  readonly messageId: string;
  readonly type: 'image' | 'video' | 'audio' | 'file';
  /** Empty until somebody has signed an address for the path. */
  readonly url: string;
  readonly storagePath?: string;
  readonly name: string;
  readonly mimeType?: string;
  readonly fileSize?: number;
  readonly width?: number;
  readonly height?: number;
  readonly createdAt: string;
}

export interface DirectAttachmentRow {
  id: string;
  message_id: string;
  url: string | null;
  storage_path: string | null;
  file_name: string | null;
  mime_type: string | null;
  size_bytes: number | null;
  file_size: number | null;
  width: number | null;
  height: number | null;
  created_at: string;
}

export function mapDirectAttachmentRow(row: DirectAttachmentRow): DirectAttachment {
  const fileSize = row.size_bytes ?? row.file_size;
  return {
    id: row.id,
    messageId: row.message_id,
    type: kindOf(row.mime_type),
    url: row.url ?? '',
    ...(row.storage_path && { storagePath: row.storage_path }),
    name: row.file_name ?? 'attachment',
    ...(row.mime_type && { mimeType: row.mime_type }),
    ...(fileSize !== null && { fileSize }),
    ...(row.width !== null && { width: row.width }),
    ...(row.height !== null && { height: row.height }),
    createdAt: row.created_at,
  };
}

/** Without a type it is a picture: early messages had nothing else. */
function kindOf(mimeType: string | null): DirectAttachment['type'] {
  const family = mimeType?.split('/')[0] ?? 'image';
  return family === 'image' || family === 'video' || family === 'audio' ? family : 'file';
}
