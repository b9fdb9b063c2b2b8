import { expect, test, vi } from 'vitest';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { destinationForView, isDestinationThere } from '#shell/navigation/destinations.ts';
import { createShell } from '#shell/start/createShell.ts';
import { features } from './features.ts';

const open = () => createShell({ userId: 'linus', features, report: vi.fn() });

test('offers what this release has and what is there', () => {
  const shell = open();
  const isThere = (key: Parameters<typeof isDestinationThere>[1]) => isDestinationThere(shell, key);
  expect([isThere('feed'), isThere('communities'), isThere('settings')]).toEqual([true, true, true]);
  expect([isThere('clips'), isThere('radio'), isThere('helpSupport')]).toEqual([true, false, true]);
});

test('a place that the operators have turned off in an emergency isn’t offered', () => {
  const shell = open();
  emergencyKillSwitches.applyRemoteConfig({ disableDiscovery: true });
  expect(isDestinationThere(shell, 'discover')).toBe(false);
  emergencyKillSwitches.clearRemoteConfig();
  expect(isDestinationThere(shell, 'discover')).toBe(true);
});

test.each([
  ['mentionFeed', 'feed'],
  ['community', 'communities'],
  ['communityHome', 'communities'],
  ['savedMessages', 'bookmarks'],
  ['clips', 'clips'],
  ['radioCommunity', null],
  ['profile', null],
] as const)('%s belongs to %s', (view, destination) => {
  expect(destinationForView(open().features, view)).toBe(destination);
});
