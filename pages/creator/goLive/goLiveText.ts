import { type GoLiveTexts, goLiveResources } from '#i18n/locales/goLiveResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the screens say where people go live and steer their stream: `const { t } = goLiveText.useTexts()`. */
export const goLiveText = await loadLateTexts<GoLiveTexts>('goLive', goLiveResources);
