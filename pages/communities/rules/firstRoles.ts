import type { CommunityKind } from '../records/communityKind.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import { type CommunityPermissionKey, getPermissionKeys } from './communityPermissionCatalog.ts';

interface FirstRole {
  /** Appended to the community's id. */
  suffix: string;
  name: string;
  color: string;
  level: number;
  systemKey?: CommunityRoleRecord['systemKey'];
  grants: readonly CommunityPermissionKey[];
}

const ownerLook = {
  suffix: '-owner-role',
  name: 'Owner',
  color: 'var(--ember)',
  level: 100,
  systemKey: 'owner',
} as const;
const memberLook = {
  suffix: '-member-role',
  name: 'Member',
  color: 'var(--ink-3)',
  level: 10,
  systemKey: 'member',
} as const;

const talk = ['viewChannel', 'sendMessages', 'uploadAttachments', 'addReactions', 'joinVoice', 'speakInVoice'] as const;
const episodes = [
  'createPodcastDrafts',
  'publishPodcasts',
  'editPodcastMetadata',
  'archivePodcastEpisodes',
  'managePodcastSeries',
] as const;

const rolesOfKind: Record<CommunityKind, readonly FirstRole[]> = {
  text: [
    { ...ownerLook, grants: getPermissionKeys('text') },
    {
      suffix: '-admin-role',
      name: 'Admin',
      color: 'var(--rose)',
      level: 80,
      systemKey: 'admin',
      grants: getPermissionKeys('text'),
    },
    {
      suffix: '-moderator-role',
      name: 'Moderator',
      color: 'var(--info)',
      level: 50,
      systemKey: 'moderator',
      grants: [
        ...talk,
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
      ],
    },
    { ...memberLook, grants: [...talk, 'createInvites'] },
  ],
  radio: [
    {
      ...ownerLook,
      grants: [
        'manageCommunity',
        'viewRadioContent',
        'listenRadio',
        'hostRadio',
        'manageRadioCommunity',
        'manageRadioSchedule',
        'manageRadioPrograms',
        'publishRadioAnnouncements',
        'moderateRadioComments',
      ],
    },
    {
      suffix: '-radio-host-role',
      name: 'Radio Host',
      color: 'var(--accent)',
      level: 50,
      grants: ['viewRadioContent', 'listenRadio', 'hostRadio', 'manageRadioSchedule', 'manageRadioPrograms'],
    },
    { ...memberLook, grants: ['viewRadioContent', 'listenRadio'] },
  ],
  podcast: [
    {
      ...ownerLook,
      grants: [
        'manageCommunity',
        'viewPodcastContent',
        'listenPodcasts',
        ...episodes,
        'moderatePodcastEpisodes',
        'commentOnPodcasts',
        'reactToPodcasts',
        'moderatePodcastComments',
        'managePodcastCommunity',
      ],
    },
    {
      suffix: '-podcast-publisher-role',
      name: 'Podcast Publisher',
      color: 'var(--accent)',
      level: 50,
      grants: ['viewPodcastContent', 'listenPodcasts', ...episodes, 'commentOnPodcasts', 'reactToPodcasts'],
    },
    {
      suffix: '-podcast-editor-role',
      name: 'Podcast Editor',
      color: 'var(--warning)',
      level: 40,
      grants: [
        'viewPodcastContent',
        'listenPodcasts',
        'editPodcastMetadata',
        'commentOnPodcasts',
        'reactToPodcasts',
        'moderatePodcastComments',
      ],
    },
    { ...memberLook, grants: ['viewPodcastContent', 'listenPodcasts', 'commentOnPodcasts', 'reactToPodcasts'] },
  ],
};

/** The roles that every community of a kind begins with. They count until the community's own have loaded. */
export const createFirstRoles = (communityId: string, kind: CommunityKind): CommunityRoleRecord[] =>
  rolesOfKind[kind].map(({ suffix, grants, systemKey = null, ...role }) => ({
    ...role,
    id: communityId + suffix,
    capabilities: grants,
    permissionValues: Object.fromEntries(getPermissionKeys(kind).map(key => [key, grants.includes(key)])),
    systemKey,
    isDefault: systemKey === 'member',
    permissionsVersion: 2,
    displayOrder: role.level * 100,
  }));
