/** Stands in the place of a campaign that isn't there yet. */
export const newCampaign = 'new';
