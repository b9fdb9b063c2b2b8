import { communityStore } from '#communities/joined/communityStore.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';

export type PodcastSection = 'episodes' | 'series' | 'hosts' | 'about' | 'drafts' | 'moderation' | 'listenerDiscussion';

/* The community's memory says what of a podcast is open. So it outlives a restart, and links know how to change it. */

type Of = Pick<PodcastEpisode, 'communityId'>;

export const openPodcastSection = ({ navigation, use }: Shell, { communityId }: Of, section: PodcastSection) =>
  navigation.open('podcastCommunity', () => {
    const { memory } = use(communityStore);
    memory.remember('podcastSection', communityId, section);
    memory.remember('podcastEpisode', communityId, null);
  });

export const openEpisode = (
  { navigation, use }: Shell,
  { communityId, id }: Pick<PodcastEpisode, 'communityId' | 'id'>,
) => navigation.open('podcastCommunity', () => use(communityStore).memory.remember('podcastEpisode', communityId, id));

/** Without an episode a new one. */
export const editEpisode = ({ navigation }: Shell, episode?: Pick<PodcastEpisode, 'id'>) =>
  navigation.open({ view: 'podcastCommunity', editing: episode?.id ?? 'new' });
