import { postLinkClient } from '#chat/links/postLinkClient.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** Copies the address that everybody can open or, where there is none, the one that the application knows. */
export async function shareClip(clipId: string, notice: string): Promise<void> {
  const link = await postLinkClient.resolvePublicSharePath('clip', clipId, `zuvan://clips/${clipId}`);
  const copied = await clipboardService.copyText(link);
  if (copied.ok) pushToast(notice, 'success');
  else pushFailure(copied.error);
}
