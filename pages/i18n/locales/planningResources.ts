import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { planning } from './en/late/planning.ts';
import { planning as turkish } from './tr/late/planning.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/planning.ts', '!./{en,tr}/late/planning.ts']);

export type PlanningTexts = typeof planning;

/** Plans are stored with these, whatever language their readers have. */
export const storedPlanningTexts: Readonly<Record<keyof PlanningTexts, string>> = turkish;

/** The texts of the planning page, which load with it. */
export const planningResources = createLocaleResourceStore({
  english: { planning },
  load: async locale =>
    locale === 'tr' ? { planning: turkish } : ((await files[`./${locale}/late/planning.ts`]?.()) ?? {}),
});
