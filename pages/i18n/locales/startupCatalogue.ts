import type { UiLanguageCode } from '#contract/languages.ts';
import type { startup } from './en/builtIn/startup.ts';

const files = import.meta.glob<Readonly<Record<keyof typeof startup, string>>>('./*/builtIn/startup.ts', {
  eager: true,
  import: 'startup',
});

/** What the page says when it can't start, in every language: by then nothing more may come to be loaded. */
export const startupCatalogue = (language: UiLanguageCode) => files[`./${language}/builtIn/startup.ts`]!;
