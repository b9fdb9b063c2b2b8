/*
 * Sets up a separate store for one late catalogue, with English bundled and other languages
 * fetched on demand.
 */
import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { broadcaster } from './en/late/broadcaster.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/broadcaster.ts', '!./en/late/broadcaster.ts']);

export type BroadcasterTexts = typeof broadcaster;

/** The texts of people's channels, which load with them. */
export const broadcasterResources = createLocaleResourceStore({
  english: { broadcaster },
  // A language without a file gives an empty record, which the store counts as failed.
  load: async locale => (await files[`./${locale}/late/broadcaster.ts`]?.()) ?? {},
});
