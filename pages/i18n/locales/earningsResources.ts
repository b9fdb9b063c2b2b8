import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { earnings } from './en/late/earnings.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/earnings.ts', '!./en/late/earnings.ts']);

export type EarningsTexts = typeof earnings;

/** The texts of how a creator's earnings stand, which load with it. */
export const earningsResources = createLocaleResourceStore({
  english: { earnings },
  load: async locale => (await files[`./${locale}/late/earnings.ts`]?.()) ?? {},
});
