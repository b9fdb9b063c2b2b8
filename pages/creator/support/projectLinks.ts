import { buildSettings } from '#core/config/buildSettings.ts';

/** Where the supported project is found. The build names the addresses; what it leaves out isn't shown. */
export const projectLinks = {
  donate: buildSettings.VITE_PROJECT_DONATE_URL,
  support: buildSettings.VITE_PROJECT_SUPPORT_URL,
  campaign: buildSettings.VITE_PROJECT_CAMPAIGN_URL,
  website: buildSettings.VITE_PROJECT_WEBSITE_URL,
  community: buildSettings.VITE_PROJECT_COMMUNITY_URL,
  reddit: buildSettings.VITE_PROJECT_REDDIT_URL,
  instagram: buildSettings.VITE_PROJECT_INSTAGRAM_URL,
};

/** In euros. 0 for a build that names none. */
export const projectGoal = Math.max(0, Number(buildSettings.VITE_PROJECT_GOAL) || 0);
