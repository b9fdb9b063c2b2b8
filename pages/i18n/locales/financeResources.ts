import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { finance } from './en/late/finance.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/finance.ts', '!./en/late/finance.ts']);

export type FinanceTexts = typeof finance;

/** The texts of the desks where operators look after money, which load with them. */
export const financeResources = createLocaleResourceStore({
  english: { finance },
  load: async locale => (await files[`./${locale}/late/finance.ts`]?.()) ?? {},
});
