import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { showcase } from './en/late/showcase.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/showcase.ts', '!./en/late/showcase.ts']);

export type ShowcaseTexts = typeof showcase;

/** The texts for those who write how a business presents itself, which load with the screen. */
export const showcaseResources = createLocaleResourceStore({
  english: { showcase },
  load: async locale => (await files[`./${locale}/late/showcase.ts`]?.()) ?? {},
});
