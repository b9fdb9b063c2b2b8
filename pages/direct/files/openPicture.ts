import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { directFiles } from './directFiles.ts';

/** Shows a picture from a conversation large, also after its address has ended. */
export const openPicture =
  ({ overlays, use }: Shell) =>
  (image: WorkspaceAttachment, gallery: readonly WorkspaceAttachment[]): void =>
    overlays.openPreview(image, gallery, async ({ storagePath }) => {
      if (!storagePath) return undefined;
      const answer = await use(directFiles).createVerifiedAttachmentUrl(storagePath, { forceRefresh: true });
      return answer.ok ? answer.data : undefined;
    });
