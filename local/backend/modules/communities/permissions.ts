/** What a role may hold, by kind of community. */
export const permissionKeys = {
  text: [
    'viewChannel',
    'sendMessages',
    'uploadAttachments',
    'addReactions',
    'joinVoice',
    'speakInVoice',
    'createInvites',
    'muteMembers',
    'removeFromVoice',
    'manageVoiceRoom',
    'createMeeting',
    'manageMeeting',
    'viewMeetingHistory',
    'moderateMessages',
    'manageMembers',
    'viewAuditLog',
    'managePermissionOverrides',
    'manageChannels',
    'manageRoles',
    'manageCommunity',
  ],
  radio: [
    'viewRadioContent',
    'listenRadio',
    'hostRadio',
    'manageRadioPrograms',
    'manageRadioSchedule',
    'moderateRadioComments',
    'publishRadioAnnouncements',
    'manageRadioHosts',
    'manageRadioCommunity',
    'manageCommunity',
  ],
  podcast: [
    'viewPodcastContent',
    'listenPodcasts',
    'reactToPodcasts',
    'commentOnPodcasts',
    'moderatePodcastComments',
    'editPodcastMetadata',
    'createPodcastDrafts',
    'publishPodcasts',
    'archivePodcastEpisodes',
    'managePodcastSeries',
    'moderatePodcastEpisodes',
    'managePodcastCommunity',
    'manageCommunity',
  ],
} as const;
export type CommunityKind = keyof typeof permissionKeys;
export type PermissionKey = (typeof permissionKeys)[CommunityKind][number];

/** The roles that every community of a kind begins with; each holds the keys of its kind up to and including `upTo`. */
export const firstRoles = {
  text: [
    { name: 'Owner', system_key: 'owner', level: 100, color: '#c24d0f', icon: 'user', upTo: 'manageCommunity' },
    { name: 'Admin', system_key: 'admin', level: 80, color: '#ad3a69', icon: 'lock', upTo: 'manageCommunity' },
    { name: 'Moderator', system_key: 'moderator', level: 50, color: '#4659b4', icon: 'lock', upTo: 'viewAuditLog' },
    { name: 'Member', system_key: 'member', level: 10, color: '#516570', icon: null, upTo: 'createInvites' },
  ],
  radio: [
    { name: 'Owner', system_key: 'owner', level: 100, color: '#c24d0f', icon: 'user', upTo: 'manageCommunity' },
    { name: 'Radio Host', system_key: null, level: 50, color: '#007571', icon: null, upTo: 'manageRadioSchedule' },
    { name: 'Member', system_key: 'member', level: 10, color: '#516570', icon: null, upTo: 'listenRadio' },
  ],
  podcast: [
    { name: 'Owner', system_key: 'owner', level: 100, color: '#c24d0f', icon: 'user', upTo: 'manageCommunity' },
    {
      name: 'Podcast Publisher',
      system_key: null,
      level: 50,
      color: '#007571',
      icon: null,
      upTo: 'managePodcastSeries',
    },
    { name: 'Podcast Editor', system_key: null, level: 40, color: '#4659b4', icon: null, upTo: 'editPodcastMetadata' },
    { name: 'Member', system_key: 'member', level: 10, color: '#516570', icon: null, upTo: 'commentOnPodcasts' },
  ],
} as const;

export function permissionsUpTo(kind: CommunityKind, last: string): Record<string, boolean> {
  const keys: readonly string[] = permissionKeys[kind];
  return Object.fromEntries(keys.map((key, index) => [key, index <= keys.indexOf(last)]));
}
