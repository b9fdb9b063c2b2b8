import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { receivedGifts } from './en/late/receivedGifts.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/receivedGifts.ts', '!./en/late/receivedGifts.ts']);

export type ReceivedGiftsTexts = typeof receivedGifts;

/** The texts of what creators see of their gifts, which load with it. */
export const receivedGiftsResources = createLocaleResourceStore({
  english: { receivedGifts },
  load: async locale => (await files[`./${locale}/late/receivedGifts.ts`]?.()) ?? {},
});
