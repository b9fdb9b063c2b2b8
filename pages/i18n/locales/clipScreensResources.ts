import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { clipScreens } from './en/late/clipScreens.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/clipScreens.ts', '!./en/late/clipScreens.ts']);

export type ClipScreensTexts = typeof clipScreens;

/** The texts of the screens where people watch and cut clips, which load with them. */
export const clipScreensResources = createLocaleResourceStore({
  english: { clipScreens },
  load: async locale => (await files[`./${locale}/late/clipScreens.ts`]?.()) ?? {},
});
