import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { getPodcastRights, mayReleaseEpisodes, type Podcast } from './podcast.ts';

/** For tests: what the parts of a podcast's screen know before anything is published. */
export function samplePodcast(
  userId: string,
  community: Partial<WorkspaceCommunity>,
  changes: Partial<Podcast> = {},
): Podcast {
  const podcast = sampleCommunity({ kind: 'podcast', ...community });
  const access = getCommunityAccess(userId, podcast);
  const known = { reload() {}, update() {} };
  const library = { series: [], about: null, takesComments: true, discussionChannelId: null, isExplicit: false };
  return {
    community: podcast,
    access,
    rights: getPodcastRights(access),
    mayRelease: mayReleaseEpisodes(podcast, access),
    episodes: { state: 'there', data: [], ...known },
    library: { state: 'there', data: library, ...known },
    progress: { of: () => 'unplayed', note() {} },
    discussion: undefined,
    nameOf: () => undefined,
    ...changes,
  };
}
