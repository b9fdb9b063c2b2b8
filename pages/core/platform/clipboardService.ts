import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { platform } from './platform.ts';

export interface ClipboardService {
  /** The reason is a sentence for the person who wanted to copy. */
  copyText(text: string): Promise<{ ok: true } | { ok: false; reason: string }>;
}

export const clipboardService: ClipboardService = {
  async copyText(text) {
    const { ok } = await platform.clipboard.writeText(text);
    if (ok) return { ok };
    const t = createTranslator('common', localizationService.getLanguage());
    return { ok: false, reason: t('action.copyFailed') };
  },
};
