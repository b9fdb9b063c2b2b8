import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { messageStore } from '#chat/history/messageStore.ts';
import { messageLinkResolver } from '#chat/links/messageLinkResolver.ts';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { type NetworkStatusSnapshot, networkStatusService } from '#core/network/networkStatusService.ts';
import { failure } from '#core/values/serviceResult.ts';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { isBeginning } from '#shell/navigation/lastPlace.ts';
import { meetingEntrance } from '#shell/navigation/navigationServices.ts';
import { view } from '#shell/navigation/view.ts';
import { createShell } from '#shell/start/createShell.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { type CommunityReader, communityReader } from '../joined/communityServices.ts';
import { communityStore } from '../joined/communityStore.ts';
import { joinCommunityDialog, joinWithInviteDialog } from '../menus/menuServices.ts';
import { mapCommunityRow } from '../records/communityRecord.ts';
import { sampleCommunity, sampleCommunityRow } from '../rules/sampleCommunity.ts';
import { feature } from './links.feature.ts';

const pushToast = vi.spyOn(toasts, 'pushToast');
afterAll(() => vi.restoreAllMocks());
const resolveMessage = vi.spyOn(messageLinkResolver, 'resolve');

const sky = {
  ...mapCommunityRow(sampleCommunityRow()),
  currentUserMembershipUserId: 'linus',
};
const message = { type: 'community', communityId: 'sky', channelId: 'stars', messageId: 'perseids' } as const;

const screen = (name: 'profile' | 'meeting') => view(name, { load: async () => () => null });
const enter = vi.fn();
let shell: Shell;
let isOffline: boolean;
/** Lets the list of communities arrive. */
let list: () => void;

beforeEach(() => {
  pushToast.mockClear();
  resolveMessage.mockResolvedValue({ ok: true, data: { target: { messageId: 'perseids' } } } as never);
  isOffline = false;
  vi.spyOn(networkStatusService, 'getSnapshot').mockImplementation(
    () => ({ product: isOffline ? 'OFFLINE' : 'ONLINE' }) as NetworkStatusSnapshot,
  );
  const listed = Promise.withResolvers<void>();
  list = listed.resolve;
  const reader: CommunityReader = {
    ...communityReader.absent,
    async listCommunities() {
      await listed.promise;
      return isOffline ? { ok: false, error: { code: 'NETWORK', message: '' } } : { ok: true, data: [sky] };
    },
    async loadFeedChannelContext(communityIds) {
      if (isOffline) return { ok: false };
      const sea = sampleCommunity({ id: 'sea', members: [] });
      const all = [sampleCommunity(), sea, { ...sea, id: 'cave', publicReadEnabled: false }];
      return { ok: true, communities: all.filter(({ id }) => communityIds.includes(id)) };
    },
  };
  const dialog = async () => () => null;
  const provides = [
    provide(communityReader, reader),
    provide(joinCommunityDialog, dialog),
    provide(joinWithInviteDialog, dialog),
    provide(meetingEntrance, { enter }),
  ];
  shell = createShell({
    userId: 'linus',
    features: [
      { name: 'joined', keeps: [communityStore, messageStore] },
      { name: 'backend', provides, shows: [screen('profile'), screen('meeting')] },
      feature,
    ],
    report: vi.fn(),
  });
  shell.start();
});

const where = () => {
  const { community, channel } = shell.use(communityStore).selection.getSnapshot();
  return [shell.navigation.getSnapshot(), community.id, channel.id];
};

test('a link that comes before the communities waits for them and marks its message', async () => {
  const opened = openDeepLink(shell, message);
  await Promise.resolve();
  expect(pushToast).not.toHaveBeenCalled();
  list();
  expect(await opened).toBe(true);
  expect(where()).toEqual([{ view: 'community', messageId: 'perseids' }, 'sky', 'stars']);
});

test('leads to public communities that the person isn’t in', async () => {
  list();
  expect(await openDeepLink(shell, { type: 'community', communityId: 'sea', channelId: 'stars' })).toBe(true);
  await shell.use(communityStore).reloadCommunities();
  expect(where()).toEqual([{ view: 'community' }, 'sea', 'stars']);
});

test.each([{}, message])('leads to the entrance of public communities that only members see', async place => {
  list();
  await openDeepLink(shell, { ...place, type: 'community', communityId: 'cave' });
  expect(shell.dialogs.getSnapshot()).toMatchObject([{ props: { communityId: 'cave' } }]);
  expect(pushToast).not.toHaveBeenCalled();
});

test.each<[reason: string, link: PlaceLink]>([
  ['This destination is no longer available.', { type: 'community', communityId: 'moon' }],
  ['outside V1 Core', { ...message, channelId: 'nowhere' }],
  ['no longer available or you do not have access', message],
  ['doesn’t have this page', { type: 'radio', communityId: 'sky', sessionId: 's' }],
])('says why a link leads nowhere: %s', async (reason, link) => {
  list();
  const { view } = shell.navigation.getSnapshot();
  if (link === message) resolveMessage.mockResolvedValue(failure('SERVER_DENIED'));
  expect(await openDeepLink(shell, link)).toBe(false);
  expect(pushToast).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(reason), 'error');
  expect(shell.navigation.getSnapshot().view).toBe(view);
});

test('a start leads into the community where the last channel is gone', async () => {
  shell.use(isBeginning).set(true);
  list();
  expect(await openDeepLink(shell, { type: 'community', communityId: 'sky', channelId: 'nowhere' })).toBe(true);
  expect(where().slice(0, 2)).toEqual([{ view: 'community' }, 'sky']);
  expect(pushToast).toHaveBeenCalledExactlyOnceWith('This channel is private or no longer accessible.');
});

test('without a network nothing is called gone, neither a community nor a message', async () => {
  isOffline = true;
  list();
  expect(await openDeepLink(shell, message)).toBe(false);
  isOffline = false;
  await shell.use(communityStore).reloadCommunities();
  await openDeepLink(shell, { type: 'community', communityId: 'sky' });
  isOffline = true;
  resolveMessage.mockResolvedValue(failure('NETWORK'));
  expect(await openDeepLink(shell, message)).toBe(false);
  expect(pushToast.mock.calls).toEqual([
    ['Your access to this community couldn’t be checked. Try again.', 'error'],
    ['Check your connection and try again.', 'info'],
  ]);
});

test('a meeting’s own door decides about people from outside its community', async () => {
  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  list();
  const meeting = { type: 'meeting', communityId: 'moon', roomId: 'crater', inviteToken: 'abc' } as const;
  expect(await openDeepLink(shell, meeting)).toBe(true);
  expect(enter).toHaveBeenCalledExactlyOnceWith(meeting);
  release.mockRestore();
});

test('whoever goes elsewhere meanwhile stays there', async () => {
  const opened = openDeepLink(shell, message);
  shell.navigation.open('friends');
  list();
  expect([await opened, shell.navigation.getSnapshot().view]).toEqual([false, 'friends']);
});

test('shows an invitation where the person is, once and the latest in front', async () => {
  for (const code of ['abc', 'def', 'def', 'abc']) {
    expect(await openDeepLink(shell, { type: 'invite', code })).toBe(true);
  }
  expect(shell.dialogs.getSnapshot()).toMatchObject([{ props: { code: 'def' } }, { props: { code: 'abc' } }]);
});
