import { type LiveCaptionsTexts, liveCaptionsResources } from '#i18n/locales/liveCaptionsResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

export const liveCaptionsText = createLateTexts<LiveCaptionsTexts>('liveCaptions', liveCaptionsResources);
