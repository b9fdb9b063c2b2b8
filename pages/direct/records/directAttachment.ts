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
    type: kindOf(row),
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

/** Recordings also count by their name. Whatever else has no type is a picture: early messages had nothing else. */
function kindOf({ mime_type, file_name }: DirectAttachmentRow): DirectAttachment['type'] {
  const family = mime_type?.split('/')[0];
  if (family === 'image' || family === 'video' || family === 'audio') return family;
  if (/\.(webm|ogg|mp3|m4a)$/i.test(file_name ?? '')) return 'audio';
  return family ? 'file' : 'image';
}
