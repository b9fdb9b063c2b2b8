import { type SupportHubTexts, supportHubResources } from '#i18n/locales/supportHubResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the page of the supported project says: `const { t } = supportHubText.useTexts()`. */
export const supportHubText = createLateTexts<SupportHubTexts>('supportHub', supportHubResources);
