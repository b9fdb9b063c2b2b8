import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import { directMediaBucket } from '../files/directFiles.ts';
import type { DirectAttachment } from '../records/directAttachment.ts';

/** Early messages have an address in place of the path. It has ended where it names one. */
function placeOf({ storagePath, url }: DirectAttachment): Pick<WorkspaceAttachment, 'url' | 'storagePath'> {
  const [, signedPath] = url.split(`/${directMediaBucket}/`);
  const path = storagePath ?? signedPath?.split('?')[0];
  if (path) return { url: '', storagePath: path };
  return URL.canParse(url) ? { url, storagePath: '' } : { url: '', storagePath: url };
}

/** Only files that were found safe are ever stored with a message. */
export const toWorkspaceAttachment = (file: DirectAttachment): WorkspaceAttachment => ({
  id: file.id,
  type: file.type,
  ...placeOf(file),
  publicUrl: null,
  thumbnailUrl: null,
  mimeType: file.mimeType ?? '',
  alt: file.name,
  ...(file.width !== undefined && { width: file.width }),
  ...(file.height !== undefined && { height: file.height }),
  blurhashPlaceholder: null,
  scanStatus: 'clean',
});
