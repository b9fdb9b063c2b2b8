import { type HelpTexts, helpResources } from '#i18n/locales/helpResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** The help topics and what stands around them: `const { t } = helpText.useTexts()`. */
export const helpText = createLateTexts<HelpTexts>('help', helpResources);

export type HelpTranslator = ReturnType<typeof helpText.createTranslator>;
