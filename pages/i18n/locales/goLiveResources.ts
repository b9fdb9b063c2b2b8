import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { goLive } from './en/late/goLive.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/goLive.ts', '!./en/late/goLive.ts']);

export type GoLiveTexts = typeof goLive;

/** The texts of the screens where people go live and steer their stream, which load with them. */
export const goLiveResources = createLocaleResourceStore({
  english: { goLive },
  load: async locale => (await files[`./${locale}/late/goLive.ts`]?.()) ?? {},
});
