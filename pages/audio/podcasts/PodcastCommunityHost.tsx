import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getCommunityAccess } from '#communities/rules/communityAccess.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { Page } from '#ui/layout/Sheet.tsx';
import { usePodcastEpisodes } from '../catalogue/useAudioCatalogue.ts';
import { EpisodeEditor } from './editor/EpisodeEditor.tsx';
import { EpisodeGone } from './episode/EpisodeGone.tsx';
import { EpisodePage } from './episode/EpisodePage.tsx';
import { PodcastNavigation } from './frame/PodcastNavigation.tsx';
import { listSections } from './frame/sections.ts';
import { PodcastSectionPage } from './library/PodcastSectionPage.tsx';
import { getPodcastRights, type Podcast } from './parts/podcast.ts';
import { useProgress } from './parts/useProgress.ts';
import { podcastLibrary } from './podcastLibrary.ts';

/** The podcast community that the person has chosen. */
export function PodcastCommunityHost({ editing }: PlaceOf<'podcastCommunity'>) {
  const { use } = useShell();
  const community = useShellValue(
    shell => shell.use(communityStore).selection,
    selection => selection.community,
  );
  useEffect(() => use(communityStore).openCommunity(community.id), [use, community.id]);
  return <PodcastCommunity key={community.id} community={community} editing={editing} />;
}

interface PodcastCommunityProps {
  community: WorkspaceCommunity;
  editing: string | undefined;
}

/** A podcast: its parts, and beside them what is open of it. */
function PodcastCommunity({ community, editing }: PodcastCommunityProps) {
  const { use, userId } = useShell();
  const { id } = community;
  const access = getCommunityAccess(userId, community);
  const podcast: Podcast = {
    community,
    access,
    rights: getPodcastRights(access),
    episodes: usePodcastEpisodes(id),
    library: useLoaded(id, () => podcastLibrary.read(id)),
    progress: useProgress(),
  };
  const { episodes, rights } = podcast;
  const { memory } = use(communityStore);
  // Whoever leads here has the memory changed first.
  const remembered = useShellValue(
    shell => shell.navigation,
    () => ({ section: memory.recall('podcastSection', id), episodeId: memory.recall('podcastEpisode', id) }),
  );
  const { episodeId } = remembered;
  const sections = listSections(podcast);
  const section = sections.find(one => one === remembered.section) ?? 'episodes';

  const all = episodes.state === 'there' ? episodes.data : undefined;
  const find = (wanted: string | undefined) => all?.find(episode => episode.id === wanted);
  const edited = find(editing);
  const isEditing = editing !== undefined && (edited ? rights.edits : editing === 'new' && rights.publishes);
  const episode = find(episodeId);

  function renderPage() {
    if (isEditing) return <EpisodeEditor key={editing} podcast={podcast} episode={edited} />;
    if (episode) return <EpisodePage key={episode.id} podcast={podcast} episode={episode} />;
    if (episodeId && episodes.state === 'waiting') return <Page aria-busy />;
    if (episodeId && all) return <EpisodeGone communityId={id} />;
    return <PodcastSectionPage podcast={podcast} section={section} />;
  }
  const current =
    isEditing && edited?.status !== 'published' ? 'drafts' : episodeId || isEditing ? 'episodes' : section;
  return (
    <>
      <PodcastNavigation podcast={podcast} sections={sections} current={current} />
      {renderPage()}
    </>
  );
}
