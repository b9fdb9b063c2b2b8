import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { radio } from './en/late/radio.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/radio.ts', '!./en/late/radio.ts']);

export type RadioTexts = typeof radio;

/** The texts of radio communities, which load with their screens. */
export const radioResources = createLocaleResourceStore({
  english: { radio },
  load: async locale => (await files[`./${locale}/late/radio.ts`]?.()) ?? {},
});
