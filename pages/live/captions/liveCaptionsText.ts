/*
 * Loads the caption texts with a top-level await, so importing modules run only once loading is
 * done.
 */
import { type LiveCaptionsTexts, liveCaptionsResources } from '#i18n/locales/liveCaptionsResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

export const liveCaptionsText = await loadLateTexts<LiveCaptionsTexts>('liveCaptions', liveCaptionsResources);
