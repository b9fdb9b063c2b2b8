/*
 * Decides which destinations, links, communities and channels people can reach in this build. Each
 * table maps a name to the feature it depends on, and isOpen puts that feature to the release
 * manifest, so several names can open and close together.
 */
import { isReleaseFeatureEnabled, type ReleaseFeatureKey } from './releaseManifest.ts';

/** A gate that names no feature is always open; whatever a gate's table doesn't hold is closed. */
type Gate<Key extends string> = Readonly<Record<Key, ReleaseFeatureKey | null>>;

const destinations = {
  feed: 'feed',
  dm: 'directMessages',
  communities: 'textCommunities',
  discover: 'discoveryMarketplace',
  radio: 'radio',
  podcasts: 'podcasts',
  live: 'liveWorkspace',
  clips: 'liveWorkspace',
  events: 'events',
  bookmarks: 'bookmarks',
  settings: 'userSettings',
  helpSupport: 'helpSupport',
} as const satisfies Gate<string>;

/**
 * Kinds with null stay open whatever the manifest says. "clips" is one of them, although the
 * destination of the same name depends on liveWorkspace.
 */
const deepLinks = {
  authCallback: null,
  authOpen: null,
  sessionContinue: null,
  passwordRecovery: null,
  emailVerification: null,
  invite: null,
  friends: null,
  directMessage: null,
  liveNow: null,
  clips: null,
  event: 'events',
  profile: null,
  profileUser: null,
  publicAddress: null,
  publicPost: null,
  business: 'businessProfiles',
  businessTeam: 'businessProfiles',
  community: 'textCommunities',
  radio: 'radio',
  podcast: 'podcasts',
  meeting: 'meetingWorkspace',
  meetingChat: 'meetingWorkspace',
} as const satisfies Gate<string>;

const communityKinds = { text: 'textCommunities', radio: 'radio', podcast: 'podcasts' } as const satisfies Gate<string>;

const channelTypes = {
  text: 'textCommunities',
  announcement: 'textCommunities',
  forum: 'textCommunities',
  voice: 'voiceRooms',
} as const satisfies Gate<string>;

export type NavigationDestinationKey = keyof typeof destinations;

/**
 * The compiler checks these keys. The other three gates take any string and answer false for a
 * name that their table lacks, such as the channel type "stage".
 */
export const isNavigationDestinationEnabled = (key: NavigationDestinationKey): boolean => isOpen(destinations, key);
export const isDeepLinkKindEnabled = (kind: string): boolean => isOpen(deepLinks, kind);
export const isCommunityKindEnabled = (kind: string): boolean => isOpen(communityKinds, kind);
export const isChannelTypeEnabled = (type: string): boolean => isOpen(channelTypes, type);

function isOpen(gate: Gate<string>, key: string): boolean {
  // Without the check for own keys, "constructor" would find an inherited function, and looking
  // that up in the manifest would throw.
  const feature = Object.hasOwn(gate, key) ? gate[key] : undefined;
  return feature === null || (feature !== undefined && isReleaseFeatureEnabled(feature));
}
