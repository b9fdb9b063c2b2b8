import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import { isRecord } from '#core/values/isRecord.ts';

const safe: readonly unknown[] = ['clean', 'skipped_development'];
const kinds = ['image', 'video'] as const;

/**
 * The pictures and videos of a post that were found to be safe. The feed tells less of a file than the file's own row:
 * its kind, for one, only by its MIME type. The gallery finds the addresses when a card comes near.
 */
export function readFeedAttachments(files: unknown): WorkspaceAttachment[] {
  if (!Array.isArray(files)) return [];
  const read = files.filter(isRecord).flatMap(file => readAttachment(file) ?? []);
  return read.filter(({ id }, at) => read.findIndex(file => file.id === id) === at);
}

function readAttachment(file: Readonly<Record<string, unknown>>): WorkspaceAttachment | undefined {
  const find = (...names: string[]) => names.map(name => file[name]).find(isText);
  const id = find('id');
  const mimeType = find('mime_type', 'mimeType') ?? '';
  const type = mimeType ? kinds.find(kind => mimeType.startsWith(`${kind}/`)) : 'image';
  const publicUrl = find('public_url', 'url') ?? null;
  const thumbnailUrl = find('thumbnail_url', 'thumbnailUrl') ?? null;
  const storagePath = find('storage_path', 'storagePath') ?? '';
  if (!id || !type || !(publicUrl || storagePath) || !safe.includes(file.scan_status)) return undefined;
  return {
    id,
    type,
    publicUrl,
    thumbnailUrl,
    storagePath,
    mimeType,
    url: publicUrl ?? thumbnailUrl ?? '',
    alt: find('alt', 'file_name') ?? 'Shared media',
    ...(typeof file.width === 'number' && { width: file.width }),
    ...(typeof file.height === 'number' && { height: file.height }),
    blurhashPlaceholder: null,
    scanStatus: 'clean',
  };
}

const isText = (value: unknown): value is string => typeof value === 'string' && value.trim() !== '';
