import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { directFiles } from './directFiles.ts';

/**
 * Shows a picture or film from a conversation large, also after its address has ended. Behind a picture follow those among
 * `others`, which had no place beside it.
 */
export const openPicture =
  ({ overlays, use }: Shell, others: readonly WorkspaceAttachment[] = []) =>
  (image: WorkspaceAttachment, shown: readonly WorkspaceAttachment[]): void => {
    const gallery = image.type === 'video' ? shown : [...shown, ...others.filter(({ type }) => type === 'image')];
    overlays.openPreview(image, gallery, async ({ storagePath }) => {
      if (!storagePath) return undefined;
      const answer = await use(directFiles).createVerifiedAttachmentUrl(storagePath, { forceRefresh: true });
      return answer.ok ? answer.data : undefined;
    });
  };
