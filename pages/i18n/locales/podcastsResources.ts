import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { podcasts } from './en/late/podcasts.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/podcasts.ts', '!./en/late/podcasts.ts']);

export type PodcastsTexts = typeof podcasts;

/** The texts of podcast communities, which load with their screens. */
export const podcastsResources = createLocaleResourceStore({
  english: { podcasts },
  load: async locale => (await files[`./${locale}/late/podcasts.ts`]?.()) ?? {},
});
