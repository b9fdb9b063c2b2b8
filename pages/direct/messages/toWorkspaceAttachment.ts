import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import type { DirectAttachment } from '../records/directAttachment.ts';

/** Only files that were found safe are ever stored with a message. */
export const toWorkspaceAttachment = (file: DirectAttachment): WorkspaceAttachment => ({
  id: file.id,
  type: file.type,
  url: '',
  publicUrl: null,
  thumbnailUrl: null,
  storagePath: file.storagePath ?? file.url,
  mimeType: file.mimeType ?? '',
  alt: file.name,
  ...(file.width !== undefined && { width: file.width }),
  ...(file.height !== undefined && { height: file.height }),
  blurhashPlaceholder: null,
  scanStatus: 'clean',
});
