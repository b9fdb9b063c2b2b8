/*
 * Sets up a store of its own for one late catalogue, fetching other languages when asked.
 */
import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { channelSubscriptions } from './en/late/channelSubscriptions.ts';

/**
 * Each match is a function that imports its file when called; English is left out because it's
 * imported above.
 */
const files = import.meta.glob<Record<string, unknown>>([
  './*/late/channelSubscriptions.ts',
  '!./en/late/channelSubscriptions.ts',
]);

export type ChannelSubscriptionTexts = typeof channelSubscriptions;

/** The texts about paid channels, which load with what shows them. */
export const channelSubscriptionResources = createLocaleResourceStore({
  english: { channelSubscriptions },
  load: async locale => (await files[`./${locale}/late/channelSubscriptions.ts`]?.()) ?? {},
});
