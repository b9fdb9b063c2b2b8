import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { CommunityPermissionKey } from '#communities/rules/communityPermissionCatalog.ts';
import { type CommunityAccess, hasCommunityPermission } from '#communities/rules/communityPermissions.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import type { PodcastLibrarySnapshot } from '../podcastCommunityService.ts';
import type { PodcastSection } from './podcastPlace.ts';
import type { ListenerProgress } from './useProgress.ts';

/** What the parts of a podcast community's screen know of it. */
export interface Podcast {
  readonly community: WorkspaceCommunity;
  readonly access: CommunityAccess;
  readonly rights: PodcastRights;
  /** Whether new episodes go out through this person. */
  readonly mayRelease: boolean;
  /** The newest first. Drafts and archived ones only for those who look after them. */
  readonly episodes: Loaded<readonly PodcastEpisode[]>;
  readonly library: Loaded<PodcastLibrarySnapshot>;
  readonly progress: ListenerProgress;
  /** Where its listeners talk. Undefined where they can't, or this person may not. */
  readonly discussion: WorkspaceChannel | undefined;
  /** What the owner calls one of its parts, if that isn't the usual name. */
  nameOf(section: PodcastSection): string | undefined;
}

type PodcastRights = ReturnType<typeof getPodcastRights>;

export function getPodcastRights(access: CommunityAccess) {
  const may = (key: CommunityPermissionKey) => hasCommunityPermission(access, key);
  return {
    publishes: may('publishPodcasts'),
    drafts: may('publishPodcasts') || may('createPodcastDrafts'),
    archives: may('publishPodcasts') || may('archivePodcastEpisodes'),
    managesSeries: may('managePodcastSeries'),
    edits: may('publishPodcasts') || may('editPodcastMetadata'),
    reacts: may('reactToPodcasts'),
    comments: may('commentOnPodcasts'),
    moderatesComments: may('moderatePodcastComments'),
    moderatesEpisodes: may('moderatePodcastEpisodes'),
  };
}

/** Some owners publish all new episodes themselves. Others still prepare them, and look after what is out. */
export const mayReleaseEpisodes = (
  { typeSettings }: Pick<WorkspaceCommunity, 'typeSettings'>,
  access: CommunityAccess,
): boolean =>
  access.isOwner ||
  (getPodcastRights(access).publishes &&
    !(typeSettings?.kind === 'podcast' && typeSettings.defaultPublisherRole === 'owner'));

/** Whoever makes the podcast, be it only its words. */
export const isCreator = (access: CommunityAccess): boolean => getPodcastRights(access).edits;
