import type { IconName } from '#ui/icons/drawings.ts';
import type { Podcast } from '../parts/podcast.ts';
import type { PodcastSection } from '../parts/podcastPlace.ts';

export const sectionIcons: Readonly<Record<PodcastSection, IconName>> = {
  episodes: 'headphones',
  series: 'stack',
  about: 'info',
  drafts: 'edit',
  moderation: 'shield',
};

/** Those that the person may open, in the order in which they stand. */
export function listSections({ rights }: Pick<Podcast, 'rights'>): readonly PodcastSection[] {
  return [
    'episodes',
    'series',
    'about',
    ...(rights.edits ? (['drafts'] as const) : []),
    ...(rights.moderatesComments || rights.moderatesEpisodes ? (['moderation'] as const) : []),
  ] as const;
}
