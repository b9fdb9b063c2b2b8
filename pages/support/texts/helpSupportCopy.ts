import { type HelpTexts, helpResources } from '#i18n/locales/helpResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** The help topics and what stands around them: `const { t } = helpSupportCopy.useTexts()`. */
export const helpSupportCopy = createLateTexts<HelpTexts>('help', helpResources);

export type HelpTranslator = ReturnType<typeof helpSupportCopy.createTranslator>;
