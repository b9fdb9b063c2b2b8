import { type PodcastsTexts, podcastsResources } from '#i18n/locales/podcastsResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What the screens of podcast communities say: `const { t } = podcastText.useTexts()`. */
export const podcastText = await loadLateTexts<PodcastsTexts>('podcasts', podcastsResources);
