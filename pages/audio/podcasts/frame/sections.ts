import { keysOf } from '#core/values/keysOf.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { OwnerSections, OwnerSectionType } from '../../frame/useOwnerSections.ts';
import type { Podcast } from '../parts/podcast.ts';
import type { PodcastSection } from '../parts/podcastPlace.ts';

export const sectionIcons: Readonly<Record<PodcastSection, IconName>> = {
  episodes: 'headphones',
  series: 'stack',
  hosts: 'microphone',
  about: 'info',
  listenerDiscussion: 'chat',
  drafts: 'edit',
  moderation: 'shield',
};

/** Those that the owner of a podcast can name and switch off. */
export const ownerSectionOf: Readonly<Partial<Record<PodcastSection, OwnerSectionType>>> = {
  episodes: 'podcast_episodes',
  series: 'podcast_series',
  hosts: 'podcast_publishers',
  listenerDiscussion: 'podcast_listener_discussion',
  drafts: 'podcast_drafts',
};

/** Those that the person may open, in the order in which they stand. */
export function listSections(
  { rights, discussion }: Pick<Podcast, 'rights' | 'discussion'>,
  owner: Pick<OwnerSections, 'isShown' | 'inOrder'>,
): readonly PodcastSection[] {
  // In the order that new podcasts have, so that most don't change it once their owner's is known.
  const isOpen: Readonly<Record<PodcastSection, boolean>> = {
    series: true,
    episodes: true,
    drafts: rights.edits || rights.drafts,
    hosts: true,
    about: true,
    listenerDiscussion: discussion !== undefined,
    moderation: rights.moderatesComments || rights.moderatesEpisodes,
  };
  return owner
    .inOrder(keysOf(isOpen), section => ownerSectionOf[section])
    .filter(section => isOpen[section] && owner.isShown(ownerSectionOf[section], section === 'drafts'));
}
