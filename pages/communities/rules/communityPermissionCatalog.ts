import type { CommunityKind } from '../records/communityKind.ts';

const groups = {
  channels: ['viewChannel', 'sendMessages', 'uploadAttachments', 'addReactions'],
  voice: ['joinVoice', 'speakInVoice', 'muteMembers', 'removeFromVoice', 'manageVoiceRoom'],
  radio: [
    'viewRadioContent',
    'listenRadio',
    'hostRadio',
    'manageRadioPrograms',
    'manageRadioSchedule',
    'manageRadioHosts',
    'publishRadioAnnouncements',
    'moderateRadioComments',
    'manageRadioCommunity',
  ],
  podcast: [
    'viewPodcastContent',
    'listenPodcasts',
    'reactToPodcasts',
    'commentOnPodcasts',
    'createPodcastDrafts',
    'publishPodcasts',
    'editPodcastMetadata',
    'archivePodcastEpisodes',
    'managePodcastSeries',
    'moderatePodcastEpisodes',
    'moderatePodcastComments',
    'managePodcastCommunity',
  ],
  community: [
    'createInvites',
    'createMeeting',
    'manageMeeting',
    'viewMeetingHistory',
    'moderateMessages',
    'manageMembers',
    'viewAuditLog',
    'manageChannels',
    'managePermissionOverrides',
    'manageRoles',
    'manageCommunity',
  ],
} as const;

export type CommunityPermissionKey = (typeof groups)[keyof typeof groups][number];

export interface PermissionGroup {
  /** Its title is the text `permission.group.<name>`, and a permission's `permission.<key>.label`. */
  readonly name: keyof typeof groups;
  readonly permissions: readonly { readonly key: CommunityPermissionKey }[];
}

export const ALL_COMMUNITY_PERMISSION_KEYS: readonly CommunityPermissionKey[] = Object.values(groups).flat();

const group = (name: keyof typeof groups): PermissionGroup => ({
  name,
  permissions: groups[name].map(key => ({ key })),
});

const catalogue: Record<CommunityKind, readonly PermissionGroup[]> = {
  text: [group('channels'), group('voice'), group('community')],
  radio: [group('radio'), group('community')],
  podcast: [group('podcast'), group('community')],
};

const keys: Record<CommunityKind, readonly CommunityPermissionKey[]> = {
  text: [...groups.channels, ...groups.voice, ...groups.community],
  radio: [...groups.radio, ...groups.community],
  podcast: [...groups.podcast, ...groups.community],
};

/** What the roles of a community of this kind may hold, in the order in which screens show it. */
export const getPermissionGroups = (kind: CommunityKind): readonly PermissionGroup[] => catalogue[kind];

export const getPermissionKeys = (kind: CommunityKind): readonly CommunityPermissionKey[] => keys[kind];
