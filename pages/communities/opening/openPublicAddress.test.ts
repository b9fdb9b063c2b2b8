import { beforeEach, expect, test, vi } from 'vitest';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { view } from '#shell/navigation/view.ts';
import { createShell } from '#shell/start/createShell.ts';
import type { PublicAddressResolution } from '../addresses/publicAddress.ts';
import { publicAddressService } from '../addresses/publicAddressService.ts';
import type { CommunityEvent } from '../events/communityEvent.ts';
import { eventService } from '../events/eventService.ts';
import { communityReader } from '../joined/communityServices.ts';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity, sampleMember } from '../rules/sampleCommunity.ts';
import { openPublicAddress } from './openPublicAddress.ts';

type Answer = PublicAddressResolution | { status: 'unknown' | 'unreachable' };

const found = (changes: Partial<PublicAddressResolution> = {}): PublicAddressResolution => ({
  status: 'found',
  communityId: 'sky',
  relation: 'member',
  projection: {},
  ...changes,
});
let answer: Answer;
let shell: Shell;

beforeEach(() => {
  vi.spyOn(publicAddressService, 'resolve').mockImplementation(async () => answer);
  const provides = [
    provide(communityReader, {
      ...communityReader.absent,
      loadFeedChannelContext: async () => ({ ok: true, communities: [sampleCommunity()] }),
    }),
  ];
  const shows = [view('events', { load: vi.fn() })];
  shell = createShell({ userId: 'linus', features: [{ name: 'neighbours', provides, shows }], report: vi.fn() });
  shell.start();
  vi.spyOn(shell.use(communityStore).listStatus, 'getSnapshot').mockReturnValue('ready');
});

const waiting = {
  view: 'notFound',
  unreachable: { type: 'publicAddress', communitySlug: 'night-sky' },
  returnTo: { view: 'mentionFeed' },
};

test.each<[Answer, isShown: boolean, place: object]>([
  [found(), true, { view: 'community' }],
  [found({ eventId: 'perseids' }), true, { view: 'events', eventId: 'perseids' }],
  [{ status: 'unknown' }, false, { view: 'notFound' }],
  [{ status: 'unreachable' }, false, waiting],
])('%j', async (given, isShown, place) => {
  answer = given;
  expect(await openPublicAddress(shell, { communitySlug: 'night-sky' })).toBe(isShown);
  expect(shell.navigation.getSnapshot()).toEqual(place);
});

test('greets people who aren’t in the community where they are, also after a wait for the connection', async () => {
  answer = { status: 'unreachable' };
  await shell.navigation.open('friends');
  await openPublicAddress(shell, { communitySlug: 'night-sky' });
  answer = found({ relation: 'non-member' });
  expect(await openPublicAddress(shell, { communitySlug: 'night-sky' })).toBe(true);
  expect(shell.dialogs.getSnapshot()).toMatchObject([{ props: { target: answer } }]);
  expect(shell.navigation.getSnapshot().view).toBe('friends');
});

test('whoever may see an event comes to it, whether or not they are in its community', async () => {
  vi.spyOn(eventService, 'getEvent').mockResolvedValue({ ok: true, data: {} as CommunityEvent });
  answer = found({ relation: 'non-member', eventId: 'perseids' });
  expect(await openPublicAddress(shell, { communitySlug: 'night-sky', eventSlug: 'perseids' })).toBe(true);
  expect(shell.navigation.getSnapshot()).toEqual({ view: 'events', eventId: 'perseids' });
});

test('a community that is known opens without a network', async () => {
  answer = { status: 'unreachable' };
  const sky = sampleCommunity({ publicSlug: 'night-sky', members: [sampleMember('linus')] });
  shell.use(communityStore).replaceCommunities([sky]);
  expect(await openPublicAddress(shell, { communitySlug: 'night-sky' })).toBe(true);
  expect(shell.navigation.getSnapshot().view).toBe('community');
});
