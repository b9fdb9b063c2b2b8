import { type SupportHubTexts, supportHubResources } from '#i18n/locales/supportHubResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the page of the supported project says: `const { t } = supportHubText.useTexts()`. */
export const supportHubText = await loadLateTexts<SupportHubTexts>('supportHub', supportHubResources);
