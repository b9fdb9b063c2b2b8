/*
 * Tests the rules that decide who somebody is in a community, what they may do in a channel and
 * whom or what they may manage. Nearly all cases start from one sample community with ada as
 * owner, grace as moderator and linus as member; mallory is a stranger to it. Access is worked out
 * first, and the channel and hierarchy rules then build on it. Tables name just the fields that
 * matter to a case.
 */
import { describe, expect, test } from 'vitest';
import { defaultTextSettings } from '../records/communityTypeSettings.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { canModerateChannel, getChannelRights, isClosedChannel, isSeenByMember } from './channelAccess.ts';
import { getCommunityAccess, resolveCommunityDestination } from './communityPermissions.ts';
import { getMemberRoles } from './memberRoles.ts';
import { canAssignRole, canDeleteRole, canManageRole, canModerateMember } from './roleHierarchy.ts';
import { sampleChannel, sampleCommunity, sampleMember } from './sampleCommunity.ts';

const community = sampleCommunity();
/**
 * Builds a new community with the changes for each call, so one case can't affect the next.
 */
const access = (userId: string, changes?: Partial<WorkspaceCommunity>) =>
  getCommunityAccess(userId, sampleCommunity(changes));

describe('who somebody is', () => {
  // The status and the place where somebody lands are separate: an owner goes to the admin page,
  // as there is no page of their own.
  test.each([
    ['ada', 'owner', 'admin', { canLeave: false, canOpenAdminPanel: true, isModerator: true }],
    ['grace', 'moderator', 'moderator', { canLeave: true, canOpenAdminPanel: false, isAdmin: false }],
    ['linus', 'member', 'member', { canOpenModeratorPanel: false, canJoin: false, isMember: true }],
    ['mallory', 'visitor', 'visitor', { canJoin: true, canLeave: false, canViewMemberList: true, permissions: [] }],
  ] as const)('%s counts as %s', (userId, status, destination, fields) => {
    expect(access(userId)).toMatchObject({ status, ...fields });
    expect(resolveCommunityDestination(access(userId))).toBe(destination);
  });

  test('membership holds before the members have loaded, with the rights of a plain member', () => {
    // The list is empty, so only the stored user id speaks for the membership. Linus then gets the
    // member role as a fallback.
    const early = access('linus', { members: [], currentUserMembershipUserId: 'linus' });
    expect(early).toMatchObject({ status: 'member', role: { name: 'Member' } });
    expect(early.permissions).toContain('sendMessages');
  });

  test('visitors see nothing of a community that is closed to them', () => {
    // Each change closes the community on its own; the two needn't come together.
    for (const changes of [{ visibility: 'private' }, { publicReadEnabled: false }] as const) {
      expect(access('mallory', changes)).toMatchObject({ canViewPublicContent: false, canViewMemberList: false });
    }
    expect(access('mallory', { visibility: 'secret' }).canJoin).toBe(false);
  });

  test('of several roles all rights count, and the highest is the main one', () => {
    // The roles are listed with the lower one first, and one id matches no role. The result is
    // sorted by rank and leaves the unknown id out.
    const member = { ...sampleMember('linus'), roleIds: ['sky-member-role', 'sky-moderator-role', 'gone'] };
    expect(getMemberRoles(member, community).map(role => role.name)).toEqual(['Moderator', 'Member']);
    // When no id matches, the member role steps in, so a member isn't left without any role.
    expect(getMemberRoles({ roleId: 'gone' }, community).map(role => role.name)).toEqual(['Member']);
  });
});

describe('channels', () => {
  type Rights = ReturnType<typeof getChannelRights>;
  const all = { canSee: true, sendBlockReason: undefined, canAnswer: true, canReact: true, canAttach: true };
  // Attaching hangs on answering, so whoever can't answer can't attach either. Reactions have a
  // right of their own and remain.
  const reader = { ...all, canAnswer: false, canAttach: false };
  const nothing = { ...reader, canSee: false, canReact: false };

  // In an announcement channel linus may send, but lacks the rights to manage channels or
  // moderate, so he can only read and react. Own rights of a channel override the roles, except
  // for the owner, for whom they are skipped. A private channel is open to linus because being
  // listed is taken as proof that a member may see it.
  test.each<[string, Partial<WorkspaceChannel>, Partial<Rights>]>([
    ['linus', {}, all],
    ['linus', { isPrivate: true }, all],
    ['linus', { type: 'forum' }, { ...all, sendBlockReason: 'sendInForumPost' }],
    ['linus', { type: 'announcement' }, { ...reader, sendBlockReason: 'sendAnnouncementsOnly' }],
    ['linus', { ownRights: { sendMessages: false } }, { ...reader, sendBlockReason: 'sendNotAllowed' }],
    ['linus', { ownRights: { uploadAttachments: false } }, { ...all, canAttach: false }],
    ['linus', { ownRights: { addReactions: false } }, { ...all, canReact: false }],
    ['linus', { ownRights: { viewChannel: false } }, { ...nothing, sendBlockReason: 'sendNotAllowed' }],
    ['grace', { type: 'announcement' }, all],
    ['ada', { ownRights: { sendMessages: false } }, all],
    ['mallory', {}, { ...nothing, canSee: true, sendBlockReason: 'sendJoinFirst' }],
    ['mallory', { isPrivate: true }, { ...nothing, sendBlockReason: 'sendJoinFirst' }],
    ['mallory', { publicReadEnabled: false }, { ...nothing, sendBlockReason: 'sendJoinFirst' }],
  ])('%s in a channel with %j', (userId, changes, rights) => {
    // The rights must match completely. The text length comes from the community's settings and is
    // the same in all of these cases.
    expect(getChannelRights(access(userId), sampleChannel('stars', changes))).toEqual({
      ...rights,
      longestText: 4_000,
    });
  });

  // With no word on single roles, a private channel asks for manageChannels, which grace lacks, so
  // ada alone finds it. In the last case the member role's false shuts linus out and the moderator
  // role's true lets grace in.
  test.each<[string, Partial<WorkspaceChannel>, boolean, string[]]>([
    ['an open channel', {}, false, ['ada', 'grace', 'linus']],
    ['a private channel', { isPrivate: true }, true, ['ada']],
    [
      'a channel for moderators',
      { seenBy: { 'sky-member-role': false, 'sky-moderator-role': true } },
      true,
      ['ada', 'grace'],
    ],
  ])('%s is seen by those who may', (_, changes, isClosed, readers) => {
    const channel = sampleChannel('stars', changes);
    expect(isClosedChannel(channel, community)).toBe(isClosed);
    const seen = community.members.filter(member => isSeenByMember(member, channel, community));
    expect(seen.map(({ userId }) => userId)).toEqual(readers);
  });

  test('where newcomers see nothing at first, only what is opened to them isn’t closed', () => {
    // The member role loses all its capabilities, so a channel is closed to newcomers unless its
    // own seenBy entry opens it.
    const roles = community.roles.map(role => (role.systemKey === 'member' ? { ...role, capabilities: [] } : role));
    const isClosed = (changes?: Partial<WorkspaceChannel>) =>
      isClosedChannel(sampleChannel('stars', changes), { roles });
    expect([isClosed(), isClosed({ seenBy: { 'sky-member-role': true } })]).toEqual([true, false]);
  });

  test('what a role doesn’t grant, a single channel can', () => {
    const roles = community.roles.map(role => (role.systemKey === 'member' ? { ...role, capabilities: [] } : role));
    const muted = access('linus', { roles });
    const rights = (changes?: Partial<WorkspaceChannel>) => getChannelRights(muted, sampleChannel('stars', changes));
    expect(rights()).toMatchObject({ ...nothing, sendBlockReason: 'sendNotAllowed' });
    // Seeing is granted here, but sending is still missing from both the channel and the role, so
    // linus can read and not answer.
    expect(rights({ ownRights: { viewChannel: true } })).toMatchObject({ canSee: true, canAnswer: false });
  });

  // These kinds have other names for the usual rights: listenRadio stands for both sending and
  // reacting, while podcasts have one name for each. Uploading has no such counterpart, so
  // canAttach stays false.
  test.each([
    ['radio', ['viewRadioContent', 'listenRadio']],
    ['podcast', ['viewPodcastContent', 'commentOnPodcasts', 'reactToPodcasts']],
  ] as const)('whoever listens to a %s may talk there', (kind, capabilities) => {
    const roles = community.roles.map(role => (role.systemKey === 'member' ? { ...role, capabilities } : role));
    const listener = access('linus', { kind, roles });
    const chat = sampleChannel('chat');
    expect(getChannelRights(listener, chat)).toMatchObject({ ...all, canAttach: false });
    // Talking there doesn't bring the right to moderate: the listener has none of the keys for it,
    // while grace does.
    expect([listener, access('grace')].map(one => canModerateChannel(one, chat))).toEqual([false, true]);
  });

  test('the community’s own settings hold for everybody in it, the owner as well', () => {
    // The settings are applied after the rights, so being the owner, which answers each question
    // of rights with yes, doesn't get around them.
    const stored = { maxMessageLength: 250, attachmentsEnabled: false, reactionsEnabled: false };
    const typeSettings = { ...defaultTextSettings, ...stored };
    const rights = getChannelRights(access('ada', { typeSettings }), sampleChannel('stars'));
    expect(rights).toEqual({ ...all, canReact: false, canAttach: false, longestText: 250 });
  });
});

describe('the hierarchy', () => {
  // The sample lists its roles from the highest to the lowest, and this line depends on that
  // order. The type never fits every parameter, so the entries need no check for undefined.
  const [owner, admin, moderator, member] = community.roles as [never, never, never, never];
  // A role as people make them: it borrows the member role's fields, but is neither built in nor
  // the default, and no member holds it.
  const guide = { ...community.roles[3]!, id: 'guide', systemKey: null, isDefault: false, level: 20 };
  const people = { ...community, members: [...community.members, sampleMember('alan', 'admin')] };
  // The empty first place skips ada; alan was added last.
  const [, grace, linus, alan] = people.members as [never, never, never, never];
  const asAda = getCommunityAccess('ada', people);
  const asAlan = getCommunityAccess('alan', people);
  const asGrace = getCommunityAccess('grace', people);

  test('people manage roles below their own', () => {
    // Equal rank isn't enough. The owner role is out of reach even for ada, and the admin role for
    // alan, who holds it himself.
    expect([owner, admin, moderator].map(role => canManageRole(asAda, role))).toEqual([false, true, true]);
    expect([owner, admin, moderator].map(role => canManageRole(asAlan, role))).toEqual([false, false, true]);
    // The member role ranks below grace's own, so rank alone doesn't suffice to manage a role.
    expect(canManageRole(asGrace, member)).toBe(false);
  });

  test('nobody changes their own roles, the owner’s, or those of equals', () => {
    expect(canAssignRole(asAlan, people, linus, moderator)).toBe(true);
    // Linus is below alan, yet the role to be given is alan's own, and both the person and the
    // role must be lower.
    expect(canAssignRole(asAlan, people, linus, admin)).toBe(false);
    // A lower role for himself is refused too, so nobody steps down this way.
    expect(canAssignRole(asAlan, people, alan, member)).toBe(false);
    expect(canAssignRole(asAlan, people, people.members[0]!, member)).toBe(false);
  });

  test('roles that somebody holds or that the system needs stay', () => {
    expect(canDeleteRole(asAda, people, guide)).toBe(true);
    expect(canDeleteRole(asAda, people, member)).toBe(false);
    // An entry in roleIds is enough to count as holding the role, and the same guide that could be
    // deleted above now has to stay.
    const held = { ...people, members: [{ ...sampleMember('linus'), roleIds: ['guide'] }] };
    expect(canDeleteRole(asAda, held, guide)).toBe(false);
  });

  test('moderators act on people below them', () => {
    // Here the rank of the person decides: linus is below grace, alan above her, and she can't act
    // on herself.
    expect(canModerateMember(asGrace, people, linus, 'ban')).toBe(true);
    expect(canModerateMember(asGrace, people, alan, 'timeout')).toBe(false);
    expect(canModerateMember(asGrace, people, grace, 'timeout')).toBe(false);
    expect(canModerateMember(asAda, people, alan, 'kick')).toBe(true);
  });
});
