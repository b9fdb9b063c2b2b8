import { type SupportDeskTexts, supportDeskResources } from '#i18n/locales/supportDeskResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the desk says: `const { t } = supportDeskText.useTexts()`. */
export const supportDeskText = await loadLateTexts<SupportDeskTexts>('supportDesk', supportDeskResources);
