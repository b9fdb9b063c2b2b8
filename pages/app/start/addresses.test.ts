import { beforeEach, expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { readAddress, readWindowPlace, writeAddress } from '#shell/navigation/address.ts';
import type { Place } from '#shell/navigation/places.ts';
import { createShell } from '#shell/start/createShell.ts';
import { features } from './features.ts';

let shell: Shell;
beforeEach(() => {
  shell = createShell({ userId: 'linus', features, report: vi.fn() });
  shell.use(communityStore).addCommunity(sampleCommunity());
  shell.use(communityStore).selection.setActiveChannelId('stars');
});

const userId = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b';
const target = { businessSlug: 'quay', productSlug: null, variantId: null, countryCode: null };

test.each<[string, Place, read?: object]>([
  ['/feed', { view: 'mentionFeed' }],
  ['/feed?surface=search', { view: 'mentionFeed', surface: 'search' }],
  ['/messages?groupId=g', { view: 'directMessages', groupId: 'g' }],
  ['/live?replayId=r&sourceClipId=c', { view: 'live', replayId: 'r', sourceClipId: 'c' }],
  [`/live-now/${userId}`, { view: 'live', liveSessionId: userId }, { type: 'liveNow', liveSessionId: userId }],
  ['/events?createEvent=true', { view: 'events', createEvent: true }],
  ['/profile', { view: 'profile' }],
  ['/@ada', { view: 'profile', member: sampleMember('ada') }, { type: 'profile', username: 'ada' }],
  [
    '/@ada?tab=badges',
    { view: 'profile', username: 'ada', tab: 'badges' },
    { type: 'profile', username: 'ada', tab: 'badges' },
  ],
  [`/user/${userId}`, { view: 'profile', userId }, { type: 'profileUser', userId }],
  ['/business/@quay', { view: 'businessProfile', target }, { type: 'business', target }],
  [
    '/community/sky/channel/stars/message/perseids',
    { view: 'community', messageId: 'perseids' },
    { type: 'community', communityId: 'sky', channelId: 'stars', messageId: 'perseids' },
  ],
  [
    `/c/night-sky/posts/${userId}`,
    { view: 'mentionFeed', publicPostUrl: `https://corvela.example/c/night-sky/posts/${userId}` },
    { type: 'publicPost', url: `https://corvela.example/c/night-sky/posts/${userId}` },
  ],
])('%s can be written and read', (address, place, read = place) => {
  expect(writeAddress(place, shell)).toBe(address);
  expect(readAddress(address, shell.features)).toEqual(read);
});

test('a page that wasn’t found keeps its address, and a community without channels has a short one', () => {
  expect(writeAddress({ view: 'notFound' }, shell)).toBeNull();
  shell.use(communityStore).replaceCommunityCategories('sky', []);
  expect(writeAddress({ view: 'community' }, shell)).toBe('/community/sky');
});

test.each([
  ['/night-sky/perseids', { type: 'publicAddress', communitySlug: 'night-sky', eventSlug: 'perseids' }],
  ['/invite/abc', { type: 'invite', code: 'abc' }],
  ['/', null],
  ['/auth/reset-password?code=12345678', null],
  ['/profile?member=ada', { view: 'profile' }],
])('%s stands for %j', (address, found) => expect(readAddress(address, shell.features)).toEqual(found));

test.each([
  ['?zuvan-view=admin', { view: 'adminPanel' }],
  ['?zuvan-profile=Ada', { view: 'profile', username: 'ada' }],
  ['?zuvan-profile=Ada&tab=badges', { view: 'profile', username: 'ada', tab: 'badges' }],
  ['?zuvan-profile=..', null],
])('a window opened with %s shows %j', (query, place) => {
  expect(readWindowPlace(new URLSearchParams(query))).toEqual(place);
});
