import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import type { LiveNowTranslator } from '../texts/liveNowText.ts';

/** The installed application has no address that others could open. */
const addressOf = (id: string): string =>
  location.protocol === 'https:' ? `${location.origin}/live-now/${id}` : `zuvan://live-now/${id}`;

/** Copies the link that leads others to a stream. */
export async function shareStream(id: string, t: LiveNowTranslator): Promise<void> {
  await copyWithNotice(addressOf(id), t('card.linkCopied'));
}
