import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { clips } from './en/late/clips.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/clips.ts', '!./en/late/clips.ts']);

export type ClipsTexts = typeof clips;

/** The texts of clips and recordings, which load with their screens. */
export const clipsResources = createLocaleResourceStore({
  english: { clips },
  load: async locale => (await files[`./${locale}/late/clips.ts`]?.()) ?? {},
});
