import { type HelpTexts, helpResources } from '#i18n/locales/helpResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** The help topics and what stands around them: `const { t } = helpSupportCopy.useTexts()`. */
export const helpSupportCopy = await loadLateTexts<HelpTexts>('help', helpResources);

export type HelpTranslator = ReturnType<typeof helpSupportCopy.createTranslator>;
