import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { campaigns } from './en/late/campaigns.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/campaigns.ts', '!./en/late/campaigns.ts']);

export type CampaignTexts = typeof campaigns;

/** The texts about the ad campaigns of a business, which load with the screens that show them. */
export const campaignsResources = createLocaleResourceStore({
  english: { campaigns },
  load: async locale => (await files[`./${locale}/late/campaigns.ts`]?.()) ?? {},
});
