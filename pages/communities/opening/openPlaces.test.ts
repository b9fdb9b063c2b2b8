import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { feature as podcasts } from '#audio/podcasts.feature.ts';
import { feature as radio } from '#audio/radio.feature.ts';
import { messageStore } from '#chat/history/messageStore.ts';
import { sampleMessage } from '#chat/history/sampleMessage.ts';
import { messageLinkResolver } from '#chat/links/messageLinkResolver.ts';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { createStore } from '#core/state/store.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { openDestination } from '#shell/navigation/openDestination.ts';
import { view } from '#shell/navigation/view.ts';
import { createShell } from '#shell/start/createShell.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { feature as communities } from '../communities.feature.ts';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { feature as links } from './links.feature.ts';
import { openCommunity, openCommunityHome, openCommunityLanding } from './openCommunity.ts';
import { openReportSource, type ReportSource } from './openReportSource.ts';

const pushToast = vi.spyOn(toasts, 'pushToast');
afterAll(() => vi.restoreAllMocks());

let shell: Shell;
const where = () => [shell.navigation.getSnapshot().view, shell.use(communityStore).selection.getSnapshot().channel.id];

beforeEach(() => {
  pushToast.mockClear();
  const provides = [provide(blockedUserIds, createStore(['mallory']))];
  shell = createShell({
    userId: 'linus',
    features: [
      communities,
      radio,
      podcasts,
      links,
      { name: 'friends', provides, shows: [view('profile', { load: async () => () => null })] },
    ],
    report: vi.fn(),
  });
  shell.start();
  shell
    .use(communityStore)
    .replaceCommunities([sampleCommunity({ id: 'sky' }), sampleCommunity({ id: 'waves', kind: 'radio' })]);
});

test('opens a community where the person left it, at a channel, or where newcomers arrive', async () => {
  expect([await openCommunity(shell, 'sky', 'stars'), ...where()]).toEqual([true, 'community', 'stars']);
  await openCommunity(shell, 'waves');
  expect([
    shell.navigation.getSnapshot().view,
    shell.use(communityStore).memory.recall('radioSection', 'waves'),
  ]).toEqual(['radioCommunity', 'live']);
  expect([await openCommunity(shell, 'sky'), ...where()]).toEqual([true, 'community', 'stars']);
  expect([await openCommunityLanding(shell, 'sky'), ...where()]).toEqual([true, 'community', 'welcome']);
  expect(await openCommunity(shell, 'sea')).toBe(false);
});

test('shows a community’s own page to its members only', async () => {
  expect(await openCommunityHome(shell, 'sky')).toBe(true);
  expect(shell.navigation.getSnapshot()).toEqual({ view: 'communityHome', communityId: 'sky' });
  expect(await openCommunityHome(shell, 'waves')).toBe(false);
  shell.use(communityStore).patchCommunity('sky', { members: [] });
  expect(await openCommunityHome(shell, 'sky')).toBe(false);
});

test('leads to every destination of this release, and says so of the others', async () => {
  shell.overlays.openPalette();
  await openDestination(shell, 'discover');
  expect([shell.navigation.getSnapshot().view, shell.overlays.getSnapshot().isPaletteOpen]).toEqual([
    'discovery',
    false,
  ]);
  await openDestination(shell, 'settings');
  expect(shell.overlays.getSnapshot().settings).toBe('Appearance');
  expect(pushToast).not.toHaveBeenCalled();
  await openDestination(shell, 'clips');
  expect([shell.navigation.getSnapshot().view, pushToast.mock.calls.length]).toEqual(['mentionFeed', 1]);

  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  await openDestination(shell, 'radio');
  await openDestination(shell, 'podcasts');
  expect(shell.navigation.getSnapshot().view).toBe('radioCommunity');
  release.mockRestore();
});

test('knows people from communities and from elsewhere, and leads back from profile to profile', async () => {
  await shell.navigation.open('friends');
  expect(await openProfile(shell, 'ada')).toBe(true);
  await openProfile(shell, 'wren', { displayName: 'Wren', username: 'wren' });
  expect(shell.navigation.getSnapshot()).toMatchObject({
    member: { id: 'discovery-wren', displayName: 'Wren' },
    returnTo: { view: 'friends' },
  });
  await openProfile(shell, 'nobody');
  expect(shell.navigation.getSnapshot()).toEqual({ view: 'profile', userId: 'nobody', returnTo: { view: 'friends' } });
});

test.each<[ReportSource, view: string, toasts: number]>([
  [{ targetType: 'message', targetId: 'm1' }, 'community', 0],
  [{ targetType: 'message', targetId: 'gone' }, 'mentionFeed', 1],
  [{ targetType: 'user', targetId: 'grace' }, 'profile', 0],
  [{ targetType: 'user', targetId: 'gone' }, 'mentionFeed', 1],
  [{ targetType: 'user', targetId: 'grace', conversationId: 'private' }, 'mentionFeed', 1],
  [{ targetType: 'community', targetId: 'sky' }, 'community', 0],
])('leads from the report %j to its source', async (report, view, toasts) => {
  shell.use(communityStore).patchCommunity('sky', { structureStatus: 'ready' });
  vi.spyOn(shell.use(communityStore).listStatus, 'getSnapshot').mockReturnValue('ready');
  vi.spyOn(messageLinkResolver, 'findChannelId').mockResolvedValue(null);
  vi.spyOn(messageLinkResolver, 'resolve').mockResolvedValue({
    ok: true,
    data: { target: { messageId: 'm1' } },
  } as never);
  shell.use(messageStore).appendLocalMessage({ ...sampleMessage(1), communityId: 'sky' });
  await openReportSource(shell, report);
  expect([where()[0], pushToast.mock.calls.length]).toEqual([view, toasts]);
});
