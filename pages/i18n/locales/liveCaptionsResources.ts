import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { liveCaptions } from './en/late/liveCaptions.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/liveCaptions.ts', '!./en/late/liveCaptions.ts']);

export type LiveCaptionsTexts = typeof liveCaptions;

/** The texts around the captions of live streams, which load with them. */
export const liveCaptionsResources = createLocaleResourceStore({
  english: { liveCaptions },
  load: async locale => (await files[`./${locale}/late/liveCaptions.ts`]?.()) ?? {},
});
