import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { help } from './en/late/help.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/help.ts', '!./en/late/help.ts']);

export type HelpTexts = typeof help;

/** The help topics and the texts around them, which load with the help screen. */
export const helpResources = createLocaleResourceStore({
  english: { help },
  load: async locale => (await files[`./${locale}/late/help.ts`]?.()) ?? {},
});
