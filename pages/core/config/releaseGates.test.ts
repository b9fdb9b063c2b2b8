/*
 * Tries the gates against the real manifest, so reclassifying a feature can fail it as well as
 * editing a gate's table.
 */
import { expect, test } from 'vitest';
import {
  isChannelTypeEnabled,
  isCommunityKindEnabled,
  isDeepLinkKindEnabled,
  isNavigationDestinationEnabled,
} from './releaseGates.ts';
import { releaseManifest } from './releaseManifest.ts';

test('the first release hides what its manifest hides', () => {
  // An exact count: one more feature marked IN_V1 makes it 26.
  expect(Object.values(releaseManifest.features).filter(feature => feature.enabled)).toHaveLength(25);
  expect(['clips', 'business', 'community'].every(isDeepLinkKindEnabled)).toBe(true);
  // "constructor" is inherited by plain objects, and has to stay closed like any unknown kind.
  expect(['meeting', 'radio', 'constructor', 'unknown'].some(isDeepLinkKindEnabled)).toBe(false);
  expect([isNavigationDestinationEnabled('dm'), isNavigationDestinationEnabled('podcasts')]).toEqual([true, false]);
  expect([isCommunityKindEnabled('text'), isCommunityKindEnabled('radio')]).toEqual([true, false]);
  expect([isChannelTypeEnabled('voice'), isChannelTypeEnabled('stage')]).toEqual([true, false]);
});
