import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { giftService } from './giftService.ts';

/** All that creators choose about their gifts, in a dialog. */
export async function openGiftChoices({ dialogs }: Pick<Shell, 'dialogs'>): Promise<void> {
  const answer = await giftService.readSettings();
  if (!answer.ok) return pushFailure(answer.error);
  const load = async () => (await import('./choices/GiftChoicesDialog.tsx')).GiftChoicesDialog;
  await dialogs.open(load, { settings: answer.data });
}
