import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { settings } from './en/late/settings.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/settings.ts', '!./en/late/settings.ts']);

export type SettingsTexts = typeof settings;

/** The texts of the settings, in a store of their own: most people don't open the settings, and nobody at the start. */
export const settingsResources = createLocaleResourceStore({
  english: { settings },
  load: async locale => (await files[`./${locale}/late/settings.ts`]?.()) ?? {},
});
