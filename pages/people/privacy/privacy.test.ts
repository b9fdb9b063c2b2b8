import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { browserStorage } from '#core/storage/pageStorage.ts';
import { profile_privacy } from '#local/backend/modules/people/privacyTable.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { createShell } from '#shell/start/createShell.ts';
import { type MemberProfile, noStats } from '../records/memberProfile.ts';
import { readReceiptSharing, searchIndexingPreferenceService } from './accountPrivacyService.ts';
import { applyProjection } from './applyProjection.ts';
import { directMessagePrivacyService } from './directMessagePrivacyService.ts';
import { defaultPrivacySettings, restrictedPrivacyProjection } from './profilePrivacy.ts';
import { profilePrivacyService } from './profilePrivacyService.ts';
import { userSafetyCenterService } from './userSafetyCenterService.ts';

const world = openSmallWorld();
afterAll(() => {
  setBackendClientOverride(undefined);
});
let shell: Shell;
const use: Shell['use'] = what => shell.use(what);
const signIn = (name: 'ada' | 'ben') => {
  setBackendClientOverride(world[name]);
  shell = createShell({ userId: smallPeople[name].id, features: [], report: vi.fn() });
};
beforeEach(() => {
  // Other files may have left a storage, and with it what the tests before this one have written down.
  browserStorage('localStorage')?.clear();
  signIn('ada');
});

const viewAda = () =>
  use(profilePrivacyService).getProjection({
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
  const own = use(profilePrivacyService);
  const leave = own.subscribe(told);
  expect(await own.updateOwn({ showActivity: false })).toMatchObject({ ok: true });
  expect(told).toHaveBeenCalledWith({ ...defaultPrivacySettings, showActivity: false });
  leave();
  signIn('ben');
  expect(await viewAda()).toMatchObject({ canViewProfile: true, showActivity: false, showMedia: true });
});

test('whoever is invisible shows no status line either, except to themselves', async () => {
  const readLine = async (name: 'ada' | 'ben') =>
    (await world[name].from('profiles').select('status_text').eq('id', smallPeople.ada.id)).data;
  world.db(profiles).update({ id: smallPeople.ada.id }, { status_text: 'Sanding' });
  expect(await readLine('ben')).toEqual([{ status_text: 'Sanding' }]);
  await use(profilePrivacyService).updateOwn({ showOnlineStatus: false });
  expect([await readLine('ben'), await readLine('ada')]).toEqual([
    [{ status_text: null }],
    [{ status_text: 'Sanding' }],
  ]);
});

test('without a whole answer nothing is changed, and nothing is shown of others', async () => {
  const own = use(profilePrivacyService);
  const before = own.getSnapshot();
  const mend = world.trouble.refuse('rpc/get_own_profile_privacy_v3', 200, [{ profile_visibility: 'public' }]);
  expect(await own.getOwnSettingsSnapshot()).toEqual({ settings: before, confirmed: false });
  expect(await own.updateOwn({ visibility: 'friends' })).toMatchObject({ ok: false });
  expect(own.getSnapshot()).toBe(before);
  expect(world.db(profile_privacy).get(smallPeople.ada.id)?.profile_visibility).toBe('everyone');
  mend();

  requestDiscipline.invalidatePrefix('privacy-projection:');
  const repair = world.trouble.refuse('rpc/get_profile_privacy_projection_v3', 400);
  expect(await viewAda()).toBe(restrictedPrivacyProjection);
  repair();
  expect(await viewAda()).toMatchObject({ canViewProfile: true });
});

test('what somebody wanted who has left meanwhile changes nothing of the next person', async () => {
  const changes = [
    use(profilePrivacyService).updateOwn({ showMedia: false }),
    use(directMessagePrivacyService).updatePrivacy('no_one'),
  ];
  await shell.stop();
  signIn('ben');
  expect(await Promise.all(changes)).toMatchObject([{ ok: false }, { ok: false }]);
  expect(await use(profilePrivacyService).getOwnSettingsSnapshot()).toMatchObject({ settings: { showMedia: true } });
  expect(await use(directMessagePrivacyService).getPrivacy()).toEqual({ ok: true, data: 'everyone' });
});

test('a choice that the server has kept otherwise was not changed', async () => {
  const mend = world.trouble.refuse('rpc/set_my_profile_search_indexing_v1', 200, false);
  expect(await searchIndexingPreferenceService.write(true)).toMatchObject({ ok: false });
  expect(await searchIndexingPreferenceService.write(false)).toEqual({ ok: true, data: false });
  mend();
});

test('where the server knows nothing of read receipts, only this device keeps the choice, and says so', async () => {
  const receipts = use(readReceiptSharing);
  expect(await receipts.write(true)).toEqual({ ok: true, data: { areShared: true, isOnlyHere: false } });
  const mend = world.trouble.refuse('my_read_receipt_sharing', 404, { code: 'PGRST202' });
  expect(await receipts.write(false)).toEqual({ ok: true, data: { areShared: false, isOnlyHere: true } });
  expect(await receipts.read()).toEqual({ ok: true, data: { areShared: false, isOnlyHere: true } });
  mend();
});

test('the safety record of one person tells the next nothing, and follows the server', async () => {
  const safety = use(userSafetyCenterService);
  const directMessages = use(directMessagePrivacyService);
  expect(safety.getPrivacySummary(1)).toBe('1 blocked users, DMs disabled, read receipts off.');
  expect(await directMessages.getPrivacy()).toEqual({ ok: true, data: 'everyone' });
  expect(safety.getSnapshot().whoCanDmMe).toBe('everyone');
  expect(await directMessages.updatePrivacy('friends')).toMatchObject({ ok: true });
  expect(await safety.updateFriendRequestPrivacy('nobody')).toMatchObject({ ok: true });
  safety.updateSettings({ enableReadReceipts: true });
  expect(safety.getPrivacySummary(2)).toBe('2 blocked users, friends only, read receipts on.');

  signIn('ben');
  expect(use(userSafetyCenterService).getSnapshot()).toMatchObject({ whoCanDmMe: 'nobody', enableReadReceipts: false });
  // Another part of the record changes while it is read.
  const reading = use(userSafetyCenterService).refreshRemotePrivacy();
  use(userSafetyCenterService).updateSettings({ safetyTipsVisible: false });
  expect(await reading).toMatchObject({ data: { whoCanSendFriendRequests: 'everyone', safetyTipsVisible: false } });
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
  const seen = applyProjection(profile, projection);
  expect(seen).toMatchObject({ ...shown, privacyRestricted: !projection.canViewProfile });
  expect(seen.stats).toMatchObject(stats);
});
