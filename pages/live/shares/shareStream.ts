import { clipboardService } from '#core/platform/clipboardService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { LiveNowTranslator } from '../texts/liveNowText.ts';

/** The installed application has no address that others could open. */
const addressOf = (id: string): string =>
  location.protocol === 'https:' ? `${location.origin}/live-now/${id}` : `zuvan://live-now/${id}`;

/** Copies the link that leads others to a stream. */
export async function shareStream(id: string, t: LiveNowTranslator): Promise<void> {
  const { ok } = await clipboardService.copyText(addressOf(id));
  pushToast(t(ok ? 'card.linkCopied' : 'card.linkCopyFailed'), ok ? 'success' : 'error');
}
