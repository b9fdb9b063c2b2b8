import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { createShell, type Shell } from '../kernel/shell.ts';
import { openCommunity, openCommunityHome, openCommunityLanding } from './openCommunity.ts';
import { openDestination } from './openDestination.ts';

const pushToast = vi.hoisted(() => vi.fn());
vi.mock('#ui/layers/ToastRegion.tsx', () => ({ pushToast }));

let shell: Shell;
const where = () => [shell.navigation.getSnapshot().view, shell.workspace.selection.getSnapshot().channel.id];

beforeEach(() => {
  pushToast.mockClear();
  shell = createShell({ features: [], report: vi.fn() });
  shell.start('linus');
  shell.workspace.communities.replaceCommunities([
    sampleCommunity({ id: 'sky' }),
    sampleCommunity({ id: 'waves', kind: 'radio' }),
  ]);
});

test('opens a community where the person left it, at a channel, or where newcomers arrive', async () => {
  expect([await openCommunity(shell, 'sky', 'stars'), ...where()]).toEqual([true, 'community', 'stars']);
  await openCommunity(shell, 'waves');
  expect([shell.navigation.getSnapshot().view, shell.workspace.memory.recall('radioSection', 'waves')]).toEqual([
    'radioCommunity',
    'live',
  ]);
  expect([await openCommunity(shell, 'sky'), ...where()]).toEqual([true, 'community', 'stars']);
  expect([await openCommunityLanding(shell, 'sky'), ...where()]).toEqual([true, 'community', 'welcome']);
  expect(await openCommunity(shell, 'sea')).toBe(false);
});

test('shows a community’s own page to its members only', async () => {
  expect(await openCommunityHome(shell, 'sky')).toBe(true);
  expect(shell.navigation.getSnapshot()).toEqual({ view: 'communityHome', communityId: 'sky' });
  expect(await openCommunityHome(shell, 'waves')).toBe(false);
  shell.workspace.communities.patchCommunity('sky', { members: [] });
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
  expect(shell.overlays.getSnapshot().settings).toBe('Account');
  expect(pushToast).not.toHaveBeenCalled();
  await openDestination(shell, 'clips');
  expect([shell.navigation.getSnapshot().view, pushToast.mock.calls.length]).toEqual(['mentionFeed', 1]);

  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  await openDestination(shell, 'radio');
  await openDestination(shell, 'podcasts');
  expect(shell.navigation.getSnapshot().view).toBe('radioCommunity');
  release.mockRestore();
});
