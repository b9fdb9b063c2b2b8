import type { DemoCommunity } from '#core/demo/mockCommunities.ts';
import { eachPart } from '../../privacy/profilePrivacy.ts';
import type { MemberProfile, ProfileActivity, ProfilePhoto } from '../../records/memberProfile.ts';
import type { ProfileRequest } from '../memberProfileLoader.ts';
import { drawDemoPicture, pick, seedOf } from './demoPicture.ts';

const places = ['Istanbul', 'Berlin', 'Amsterdam', 'Izmir', 'Lisbon', 'Remote'];
const timezones = ['Europe/Istanbul', 'Europe/Berlin', 'Europe/Amsterdam', 'Europe/Lisbon', 'UTC+03'];
const languages = ['Turkish', 'English', 'English / Turkish', 'German', 'Spanish'];
const interests = ['UI Design', 'Frontend', 'Community', 'Gaming', 'Music', 'Support', 'Moderator', 'Voice Chat'];

/** With the demo data nobody has a profile: this one follows from the person's id, and from what they say there. */
export function buildProfileFromMember(
  { member, viewerUserId }: ProfileRequest,
  all: readonly DemoCommunity[],
  known: MemberProfile,
): MemberProfile {
  const { userId, displayName } = member;
  const seed = seedOf(userId);
  const isIn = (community: DemoCommunity, id: string) => community.members.some(one => one.userId === id);
  const visible = all.filter(one => isIn(one, viewerUserId) || (one.visibility === 'public' && one.publicReadEnabled));
  const shared = visible.filter(community => isIn(community, userId));
  const communityRoles = shared.map(({ id, roles, members }) => {
    const { roleId } = members.find(one => one.userId === userId)!;
    return { communityId: id, roleName: roles.find(role => role.id === roleId)?.name ?? 'Member' };
  });
  const roles = [...new Set(communityRoles.map(one => one.roleName))];
  const said = visible.flatMap(community => listActivities(community, userId, viewerUserId));
  const activities = said.map(one => one.activity).sort((one, other) => other.createdAt.localeCompare(one.createdAt));
  const home = shared[0] ?? visible[0];
  const tags = [
    ...roles.filter(name => name !== 'Member').slice(0, 2),
    ...[1, 3, 5].map(offset => pick(interests, userId, offset)),
    member.status === 'offline' ? 'Async' : 'Live now',
  ];
  return {
    ...known,
    coverUrl: drawDemoPicture(`${userId}-cover`, `${displayName} profile`, 'landscape'),
    location: pick(places, userId),
    timezone: pick(timezones, userId, 2),
    preferredLanguage: pick(languages, userId, 4),
    joinedAt: new Date(Date.UTC(2025, seed % 12, (seed % 24) + 1, 10)).toISOString(),
    bio: `${displayName} keeps conversations focused, friendly, and useful across Corvela communities.`,
    roles: roles.length ? roles : ['Member'],
    topRole: roles[0] ?? 'Member',
    tags: [...new Set(tags)].slice(0, 7),
    mainCommunityId: home?.id,
    communityRoles,
    activityScore: 52 + (seed % 46),
    onboardingCompleted: true,
    privacy: { visibility: 'everyone', canViewProfile: true, ...eachPart(() => true) },
    activities: activities.length ? activities : listFirstActivities(userId, displayName, home),
    media: listPictures(userId),
    stats: {
      communities: shared.length,
      posts: Math.max(activities.length, 2),
      mentions: activities.filter(one => one.type === 'mention').length + (seed % 9),
      reactions: said.reduce((sum, one) => sum + one.reactions, 0) + (seed % 40),
      followers: 80 + (seed % 420),
      following: 12 + (seed % 90),
      roles: Math.max(roles.length, 1),
    },
  };
}

function listActivities(community: DemoCommunity, userId: string, viewer: string) {
  const isMember = community.members.some(one => one.userId === viewer);
  const channels = community.categories
    .flatMap(category => category.channels)
    .filter(channel => isMember || (channel.publicReadEnabled && !channel.isPrivate));
  return community.messages
    .filter(message => message.authorId === userId)
    .flatMap((message, place) => {
      const channel = channels.find(one => one.id === message.channelId);
      if (!channel) return [];
      const type = message.reactions.length ? 'reaction' : message.body.includes('@') ? 'mention' : 'message_post';
      const activity: ProfileActivity = {
        id: `${message.id}-activity-${place}`,
        type: message.attachments.length ? 'media_share' : type,
        communityId: community.id,
        channelId: channel.id,
        messageId: message.id,
        title: `${message.attachments.length ? 'Shared media' : 'Posted'} in #${channel.name}`,
        preview: message.body,
        createdAt: message.createdAt,
      };
      return [{ activity, reactions: message.reactions.reduce((sum, { count }) => sum + count, 0) }];
    });
}

function listFirstActivities(userId: string, name: string, home: DemoCommunity | undefined): ProfileActivity[] {
  const channel = home?.categories.flatMap(({ channels }) => channels).find(({ type }) => type === 'text');
  const place = { ...(home && { communityId: home.id }), ...(channel && { channelId: channel.id }) };
  return [
    {
      ...place,
      id: `${userId}-fallback-activity-1`,
      type: 'message_post',
      title: 'Joined the desktop conversation',
      preview: `${name} is getting their Corvela workspace ready.`,
      createdAt: '2026-07-01T11:20:00.000Z',
    },
    {
      ...place,
      id: `${userId}-fallback-activity-2`,
      type: 'reaction',
      title: 'Reacted to a community update',
      preview: 'Added a quick reaction to keep the discussion moving.',
      createdAt: '2026-07-02T16:45:00.000Z',
    },
  ];
}

const listPictures = (userId: string): ProfilePhoto[] =>
  (
    [
      ['studio', 'Workspace signal', 'landscape', '2026-07-01T09:00:00.000Z'],
      ['community', 'Community moment', 'square', '2026-07-02T14:00:00.000Z'],
    ] as const
  ).map(([topic, title, shape, createdAt]) => ({
    id: `${userId}-${topic}-shot`,
    type: 'image',
    url: drawDemoPicture(`${userId}-${topic}`, title, shape),
    title,
    createdAt,
  }));
