import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { setPrivacyScopeOwner } from '#core/settings/privacySettingsScope.ts';
import { profile_privacy } from '../../../local/backend/modules/people/privacy.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { startSmallWorld } from '../../../local/backend/world/startSmallWorld.ts';
import { type MemberProfile, noStats } from '../records/memberProfile.ts';
import { directMessagePrivacyService } from './directMessagePrivacyService.ts';
import { defaultPrivacySettings, restrictedPrivacyProjection } from './profilePrivacy.ts';
import { profilePrivacyService } from './profilePrivacyService.ts';
import { userSafetyCenterService } from './userSafetyCenterService.ts';

let world: Awaited<ReturnType<typeof startSmallWorld>>;
beforeAll(async () => {
  world = await startSmallWorld();
});
afterAll(async () => {
  setPrivacyScopeOwner(null);
  setBackendClientOverride(undefined);
  await world.stop();
});
const signIn = (name: 'ada' | 'ben') => {
  setBackendClientOverride(world[name]);
  setPrivacyScopeOwner(smallPeople[name].id);
};
beforeEach(() => signIn('ada'));

const viewAda = () =>
  profilePrivacyService.getProjection({
    targetUserId: smallPeople.ada.id,
    viewerUserId: smallPeople.ben.id,
    hasSharedCommunity: true,
    isFriend: false,
  });

test('what somebody hides is gone at the next look of others', async () => {
  signIn('ben');
  expect(await viewAda()).toMatchObject({ canViewProfile: true, showActivity: true });
  signIn('ada');
  const told = vi.fn();
  const leave = profilePrivacyService.subscribe(told);
  expect(await profilePrivacyService.updateOwn({ showActivity: false })).toMatchObject({ ok: true });
  expect(told).toHaveBeenCalledWith({ ...defaultPrivacySettings, showActivity: false });
  leave();
  signIn('ben');
  expect(await viewAda()).toMatchObject({ canViewProfile: true, showActivity: false, showMedia: true });
});

test('without a whole answer nothing is changed, and nothing is shown of others', async () => {
  const before = profilePrivacyService.getLocalSettings();
  const mend = world.trouble.refuse('rpc/get_own_profile_privacy_v3', 200, [{ profile_visibility: 'public' }]);
  expect(await profilePrivacyService.getOwnSettingsSnapshot()).toEqual({ settings: before, confirmed: false });
  expect(await profilePrivacyService.updateOwn({ visibility: 'friends' })).toEqual({ ok: false, settings: before });
  expect(world.db(profile_privacy).get(smallPeople.ada.id)?.profile_visibility).toBe('everyone');
  mend();

  requestDiscipline.invalidatePrefix('privacy-projection:');
  const repair = world.trouble.refuse('rpc/get_profile_privacy_projection_v3', 400);
  expect(await viewAda()).toBe(restrictedPrivacyProjection);
  repair();
  expect(await viewAda()).toMatchObject({ canViewProfile: true });
});

test('the safety record of one person tells the next nothing, and follows the server', async () => {
  expect(userSafetyCenterService.getPrivacySummary(1)).toBe('1 blocked users, DMs disabled, read receipts off.');
  expect(await directMessagePrivacyService.getPrivacy()).toBe('everyone');
  expect(userSafetyCenterService.getSettings().whoCanDmMe).toBe('everyone');
  expect(await directMessagePrivacyService.updatePrivacy('friends')).toEqual({ ok: true, value: 'friends' });
  expect(await userSafetyCenterService.updateFriendRequestPrivacy('nobody')).toMatchObject({ ok: true });
  userSafetyCenterService.updateSettings({ enableReadReceipts: true });
  expect(userSafetyCenterService.getPrivacySummary(2)).toBe('2 blocked users, friends only, read receipts on.');

  signIn('ben');
  expect(userSafetyCenterService.getSettings()).toMatchObject({ whoCanDmMe: 'nobody', enableReadReceipts: false });
  expect((await userSafetyCenterService.refreshRemotePrivacy()).whoCanSendFriendRequests).toBe('everyone');
});

const profile: MemberProfile = {
  id: 'ada',
  displayName: 'Ada',
  username: 'ada',
  status: 'online',
  statusText: 'Reading',
  joinedAt: '',
  bio: 'Likes engines',
  location: 'London',
  timezone: 'Europe/London',
  roles: ['Owner'],
  tags: ['Owner'],
  communityRoles: [{ communityId: 'sky', roleName: 'Owner' }],
  activities: [],
  media: [{ id: 'picture', type: 'image', url: 'https://example.test', createdAt: '' }],
  stats: { ...noStats, followers: 12, posts: 3 },
  isCurrentUser: false,
  isFollowing: false,
  onboardingCompleted: true,
  privacy: restrictedPrivacyProjection,
};

test.each([
  [
    'everything but the place',
    { ...defaultPrivacySettings, canViewProfile: true, showLocation: false, showFollows: false },
    { bio: 'Likes engines', statusText: 'Reading', location: undefined, timezone: 'Europe/London', roles: ['Owner'] },
    { followers: 0, posts: 3 },
  ],
  [
    'nothing',
    { ...defaultPrivacySettings, canViewProfile: false },
    { bio: 'This profile is private.', status: 'offline', timezone: undefined, roles: [], media: [] },
    { followers: 0, posts: 0 },
  ],
])('a profile that may show %s', (_, projection, shown, stats) => {
  const seen = profilePrivacyService.applyProjection(profile, projection);
  expect(seen).toMatchObject({ ...shown, privacyRestricted: !projection.canViewProfile });
  expect(seen.stats).toMatchObject(stats);
});
