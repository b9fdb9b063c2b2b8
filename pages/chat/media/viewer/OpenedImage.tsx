import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { OverlayState } from '#shell/notices/overlays.ts';
import type { PreviewImage } from '#ui/media/previewImage.ts';
import { attachmentService } from '../../files/attachmentService.ts';
import { ImagePreviewModal } from '../ImagePreviewModal.tsx';

/** The picture of a message that somebody has opened. */
export function OpenedImage({ preview }: { preview: NonNullable<OverlayState['preview']> }) {
  const { overlays, use } = useShell();
  async function renewInChannel({ storagePath }: PreviewImage): Promise<string | undefined> {
    if (!storagePath) return undefined;
    const answer = await use(attachmentService).createVerifiedAttachmentUrl(storagePath, { forceRefresh: true });
    return answer.ok ? answer.data : undefined;
  }
  const { image, gallery, renewAddress = renewInChannel } = preview;
  return (
    <ImagePreviewModal image={image} gallery={gallery} onClose={overlays.closePreview} renewAddress={renewAddress} />
  );
}
