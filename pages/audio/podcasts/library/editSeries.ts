import type { Shell } from '#shell/kernel/shell.ts';
import type { Podcast } from '../parts/podcast.ts';
import type { PodcastSeries } from '../podcastCommunityService.ts';

const loadDialog = async () => (await import('./SeriesDialog.tsx')).SeriesDialog;

/** Without a series a new one. */
export const editSeries = ({ dialogs }: Pick<Shell, 'dialogs'>, podcast: Podcast, series?: PodcastSeries) =>
  void dialogs.open(loadDialog, { podcast, series });
