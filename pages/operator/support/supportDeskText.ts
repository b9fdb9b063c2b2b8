import { type SupportDeskTexts, supportDeskResources } from '#i18n/locales/supportDeskResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the desk says: `const { t } = supportDeskText.useTexts()`. */
export const supportDeskText = createLateTexts<SupportDeskTexts>('supportDesk', supportDeskResources);
