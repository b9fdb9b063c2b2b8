import { type PodcastsTexts, podcastsResources } from '#i18n/locales/podcastsResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What the screens of podcast communities say: `const { t } = podcastText.useTexts()`. */
export const podcastText = createLateTexts<PodcastsTexts>('podcasts', podcastsResources);
