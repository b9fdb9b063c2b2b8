import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { supportDesk } from './en/late/supportDesk.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/supportDesk.ts', '!./en/late/supportDesk.ts']);

export type SupportDeskTexts = typeof supportDesk;

/** The texts of the desk where operators answer requests for help, which load with it. */
export const supportDeskResources = createLocaleResourceStore({
  english: { supportDesk },
  load: async locale => (await files[`./${locale}/late/supportDesk.ts`]?.()) ?? {},
});
