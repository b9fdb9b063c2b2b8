import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import type { Shell } from '../kernel/shell.ts';
import { buildBusinessLinkPath } from '../links/businessLinkRoutes.ts';
import { createShell } from '../start/createShell.ts';
import { followAddress } from './followAddress.ts';
import { followLink } from './followLink.ts';
import { view } from './view.ts';

const channel = createStore('');
const features = [
  {
    name: 'places',
    shows: [
      view('mentionFeed', { route: ['/feed'] }),
      view('savedMessages', { route: ['/feed/bookmarks'] }),
      view('live', {
        route: ['/live'],
        address: ({ liveSessionId }) => liveSessionId && `/live-now/${liveSessionId}`,
      }),
      view('businessProduct', { address: ({ target }) => buildBusinessLinkPath(target), isOneStep: true }),
      view('events', { route: ['/events', 'eventId'] }),
      view('communityHome', { address: ({ communityId }) => `/community/${communityId}` }),
      view('community', {
        address: () => `/community/kelpwick${channel.getSnapshot()}`,
        addressFollows: () => channel,
      }),
    ],
    adds: [followLink('community', ({ navigation }) => navigation.open('community'))],
  },
];

let shell: Shell;
let stop: () => void;

beforeEach(() => {
  history.replaceState(null, '', '/feed');
  channel.set('');
  shell = createShell({ features, userId: 'linus', report: vi.fn() });
  stop = followAddress(shell).stop;
});
afterEach(() => stop());

const settle = () => new Promise(resolve => setTimeout(resolve));

async function goBackTo(place: object): Promise<void> {
  history.back();
  await vi.waitFor(() => expect(shell.navigation.getSnapshot()).toEqual(place));
  await settle();
}

test('the way back leads past each place that people have opened', async () => {
  const places = [
    { view: 'savedMessages' },
    { view: 'live' },
    { view: 'live', liveSessionId: '7d0f2a86-5c1e-4b7a-9e57-2f4f0c9b1d11' },
    { view: 'events' },
    { view: 'events', eventId: 'perseids' },
  ] as const;
  for (const place of places) {
    await shell.navigation.open(place);
    await settle();
  }
  for (const place of places.toReversed().slice(1)) await goBackTo(place);
  await goBackTo({ view: 'mentionFeed' });
});

test('a channel that comes up later is no step of its own, but the page about its community is one', async () => {
  await shell.navigation.open('community');
  await settle();
  channel.set('/channel/tides');
  await settle();
  expect(location.pathname).toBe('/community/kelpwick/channel/tides');
  await goBackTo({ view: 'mentionFeed' });

  await shell.navigation.open({ view: 'communityHome', communityId: 'kelpwick' });
  await settle();
  await shell.navigation.open('community');
  await settle();
  await goBackTo({ view: 'communityHome', communityId: 'kelpwick' });
});

test('whoever has looked at a product in several colours goes back to where they found it', async () => {
  const target = { businessSlug: 'quay', productSlug: 'lamp', variantId: null, countryCode: null };
  await shell.navigation.open('savedMessages');
  await settle();
  for (const variantId of [null, crypto.randomUUID(), crypto.randomUUID()]) {
    await shell.navigation.open({ view: 'businessProduct', target: { ...target, variantId } });
    await settle();
  }
  await goBackTo({ view: 'savedMessages' });
});
