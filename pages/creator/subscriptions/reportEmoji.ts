import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { emojiDesk } from './emojis/emojiDesk.ts';

/** For whoever meets a channel's emoji that shouldn't be there. */
export async function reportEmoji(id: string): Promise<void> {
  const answer = await emojiDesk.report(id);
  if (!answer.ok) return pushFailure(answer.error);
  const t = createTranslator('monetization', localizationService.getLanguage());
  pushToast(t('channelEmojis.reported'), 'success');
}
