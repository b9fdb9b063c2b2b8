import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { liveNow } from './en/late/liveNow.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/liveNow.ts', '!./en/late/liveNow.ts']);

export type LiveNowTexts = typeof liveNow;

/** The texts of the screens where people find and watch live streams, which load with them. */
export const liveNowResources = createLocaleResourceStore({
  english: { liveNow },
  load: async locale => (await files[`./${locale}/late/liveNow.ts`]?.()) ?? {},
});
