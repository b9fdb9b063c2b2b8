import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { reviewLanes } from './en/late/reviewLanes.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/reviewLanes.ts', '!./en/late/reviewLanes.ts']);

export type ReviewLanesTexts = typeof reviewLanes;

/** The texts of the short lists on which operators decide one by one, which load with them. */
export const reviewLanesResources = createLocaleResourceStore({
  english: { reviewLanes },
  load: async locale => (await files[`./${locale}/late/reviewLanes.ts`]?.()) ?? {},
});
