import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { getDefaultWorkspaceChannel, listWorkspaceChannels } from './workspaceChannels.ts';

type Topic = 'textChannel' | 'radioSection' | 'radioSession' | 'podcastSection' | 'podcastEpisode';

const storageKey = 'zuvan:community-places:v1';

/** Where a person was in each community. It outlives a restart and belongs to one account. */
export function createNavigationMemory(owner: string, storage: PageStorage = localPageStorage) {
  const places = readPlaces(owner, storage);

  const recall = (topic: Topic, communityId: string): string | undefined => places.get(`${topic} ${communityId}`);
  function remember(topic: Topic, communityId: string, place: string | null | undefined): void {
    if (place === (recall(topic, communityId) ?? null)) return;
    if (place) places.set(`${topic} ${communityId}`, place);
    else places.delete(`${topic} ${communityId}`);
    storage.writeJson(storageKey, { owner, places: Object.fromEntries(places) });
  }

  return {
    recall,
    /** Without a place the old one is forgotten. */
    remember,
    clear(): void {
      places.clear();
      storage.remove(storageKey);
    },
    rememberTextChannel: (community: Pick<WorkspaceCommunity, 'id'>, channelId: string): void =>
      remember('textChannel', community.id, channelId),

    /** The channel to show: the preferred one, the one that was open last, or the first. None without channels. */
    resolveTextChannelId(community: WorkspaceCommunity, preferredId?: string): string | undefined {
      if (community.kind !== 'text') return undefined;
      const channels = listWorkspaceChannels(community);
      const wished = [preferredId, recall('textChannel', community.id)];
      return (
        wished.find(id => channels.some(channel => channel.id === id)) ?? getDefaultWorkspaceChannel(community)?.id
      );
    },
  };
}

export type NavigationMemory = ReturnType<typeof createNavigationMemory>;

function readPlaces(owner: string, storage: PageStorage): Map<string, string> {
  const stored = storage.readJson(storageKey);
  const places = isRecord(stored) && stored.owner === owner && isRecord(stored.places) ? stored.places : {};
  return new Map(Object.entries(places).filter((entry): entry is [string, string] => typeof entry[1] === 'string'));
}
