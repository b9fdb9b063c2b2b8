import { postLinkClient } from '#chat/links/postLinkClient.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';

/** Copies the address that everybody can open or, where there is none, the one that the application knows. */
export async function shareClip(clipId: string, notice: string): Promise<void> {
  const link = await postLinkClient.resolvePublicSharePath('clip', clipId, `zuvan://clips/${clipId}`);
  await copyWithNotice(link, notice);
}
