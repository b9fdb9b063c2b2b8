import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { mostTags, type PodcastMetadataInput } from '../podcastPublisherService.ts';

/** What stands in the fields. */
export interface EpisodeDraft extends Omit<PodcastMetadataInput, 'tags'> {
  readonly tags: string;
}

export const beginDraft = (episode: PodcastEpisode | undefined, isExplicit: boolean): EpisodeDraft => ({
  title: episode?.title ?? '',
  description: episode?.description ?? '',
  seriesId: episode?.seriesId ?? null,
  tags: episode?.tags.join(', ') ?? '',
  isExplicit: episode?.isExplicit ?? isExplicit,
});

export const readDraft = ({ title, description, tags, ...draft }: EpisodeDraft): PodcastMetadataInput => ({
  ...draft,
  title: title.trim(),
  description: description.trim(),
  tags: tags
    .split(',')
    .map(tag => tag.trim())
    .filter(Boolean)
    .slice(0, mostTags),
});
