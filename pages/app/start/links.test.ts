import { expect, test, vi } from 'vitest';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import type { Place } from '#shell/navigation/places.ts';
import { createShell } from '#shell/start/createShell.ts';
import { features } from './features.ts';

const target = { businessSlug: 'quay', productSlug: null, variantId: null, countryCode: null };

test.each<[PlaceLink, Place]>([
  [{ type: 'friends' }, { view: 'friends' }],
  [
    { type: 'directMessage', conversationId: 'd' },
    { view: 'directMessages', conversationId: 'd' },
  ],
  [
    { type: 'liveNow', liveSessionId: 'l' },
    { view: 'live', liveSessionId: 'l' },
  ],
  [
    { type: 'publicPost', url: 'post' },
    { view: 'mentionFeed', publicPostUrl: 'post' },
  ],
  [
    { type: 'business', target },
    { view: 'businessProfile', target, returnTo: { view: 'mentionFeed' } },
  ],
  [
    { type: 'business', target: { ...target, productSlug: 'rope' } },
    {
      view: 'businessProduct',
      target: { ...target, productSlug: 'rope' },
      returnTo: { view: 'mentionFeed' },
      isFromOutside: true,
    },
  ],
])('%j leads to its place', async (link, place) => {
  const shell = createShell({ userId: 'linus', features, report: vi.fn() });
  expect([await openDeepLink(shell, link), shell.navigation.getSnapshot()]).toEqual([true, place]);
});
