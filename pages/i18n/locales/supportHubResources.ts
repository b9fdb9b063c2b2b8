import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { supportHub } from './en/late/supportHub.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/supportHub.ts', '!./en/late/supportHub.ts']);

export type SupportHubTexts = typeof supportHub;

/** The texts of the page of the supported project, which load with it. */
export const supportHubResources = createLocaleResourceStore({
  english: { supportHub },
  load: async locale => (await files[`./${locale}/late/supportHub.ts`]?.()) ?? {},
});
