import { communityStore } from '#communities/joined/communityStore.ts';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { PodcastEpisode, RadioSession } from '../catalogue/audioRecords.ts';
import { audioPlayerService } from './audioPlayerService.ts';
import type { AudioPlayerItem } from './audioPlayerSnapshot.ts';

/** Plays an episode from where the person had stopped. `queue` are those around it, as they are shown. */
export async function playEpisode(
  shell: Shell,
  episode: PodcastEpisode,
  queue: readonly PodcastEpisode[] = [episode],
): Promise<void> {
  const player = await shell.use(audioPlayerService).open();
  const item = describeEpisode(shell, episode);
  const around = queue.filter(one => one.id === episode.id || isHeardByAll(one));
  player.play(
    item,
    around.map(one => (one.id === episode.id ? item : describeEpisode(shell, one))),
  );
}

/** Drafts are heard only by those who work on them. */
const isHeardByAll = ({ status, audioUrl, audioStoragePath }: PodcastEpisode): boolean =>
  status === 'published' && Boolean(audioUrl ?? audioStoragePath);

const describeEpisode = (shell: Shell, episode: PodcastEpisode): AudioPlayerItem => ({
  ...describe(shell, episode),
  type: 'podcast_episode',
  audioUrl: episode.audioUrl,
  audioStoragePath: episode.audioStoragePath,
  durationSeconds: episode.durationSeconds,
});

/**
 * Plays what a station sends now. The person counts among its listeners until they stop. Only members can, so others are
 * shown how to join.
 */
export async function listenToRadio(shell: Shell, session: RadioSession): Promise<void> {
  const { communityId } = session;
  const community = shell.use(communityStore).find(communityId);
  const joining = shell.use(joinCommunityDialog);
  if (joining && (!community || getCommunityAccess(shell.userId, community).canJoin)) {
    await shell.dialogs.open(joining, { communityId });
    return;
  }
  const player = await shell.use(audioPlayerService).open();
  player.play({
    ...describe(shell, session),
    type: 'radio_session',
    durationSeconds: 0,
    audioUrl: session.streamUrl,
    audioStoragePath: null,
  });
}

function describe(
  { use }: Shell,
  { id, title, communityId, coverUrl }: Pick<PodcastEpisode, 'id' | 'title' | 'communityId' | 'coverUrl'>,
): Pick<AudioPlayerItem, 'id' | 'title' | 'communityId' | 'coverUrl' | 'communityName'> {
  const community = use(communityStore)
    .getSnapshot()
    .find(one => one.id === communityId);
  return { id, title, communityId, coverUrl, communityName: community?.name ?? '' };
}
