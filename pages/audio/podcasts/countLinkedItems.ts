import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import type { CountLinkedItems } from '#communities/structure/linkedItems.ts';
import { audioDataSource } from '../catalogue/audioDataSource.ts';
import { getPodcastRights } from './parts/podcast.ts';
import { podcastCommunityService } from './podcastCommunityService.ts';

export const countLinkedItems: CountLinkedItems = async community => {
  const { id, members } = community;
  const [library, episodes] = await Promise.all([
    podcastCommunityService.getShellSnapshot(id),
    audioDataSource.listPodcastEpisodes(id),
  ]);
  if (!library.ok || !episodes.ok) return new Map();
  const countEpisodes = (wanted: string) => episodes.data.filter(({ status }) => status === wanted).length;
  const publishers = members.filter(({ userId }) => getPodcastRights(getCommunityAccess(userId, community)).publishes);
  return new Map([
    ['podcast_series', library.data.series.length],
    ['podcast_episodes', countEpisodes('published')],
    ['podcast_drafts', countEpisodes('draft')],
    ['podcast_publishers', publishers.length],
    ['podcast_listener_discussion', Number(library.data.discussionChannelId !== null)],
  ]);
};
