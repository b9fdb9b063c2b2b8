import { type GoLiveTexts, goLiveResources } from '#i18n/locales/goLiveResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the screens say where people go live and steer their stream: `const { t } = goLiveText.useTexts()`. */
export const goLiveText = createLateTexts<GoLiveTexts>('goLive', goLiveResources);
