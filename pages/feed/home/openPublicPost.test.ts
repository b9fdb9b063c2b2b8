import { afterEach, expect, test, vi } from 'vitest';
import { postLinkClient } from '#chat/links/postLinkClient.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import { followLink, openDeepLink } from '#shell/navigation/followLink.ts';
import { createShell } from '#shell/start/createShell.ts';
import { feature } from './home.feature.ts';

afterEach(() => vi.restoreAllMocks());

const messageId = '33333333-3333-4333-8333-333333333333';
const url = `https://corvela.example/c/night-sky/posts/${messageId}`;
const post = { classification: 'POST', communityId: 'sky', channelId: 'stars', messageId };

test.each([
  ['a message goes to it', post, [[{ type: 'community', communityId: 'sky', channelId: 'stars', messageId }]], {}],
  ['a deleted one says so', { classification: 'DELETED' }, [], { view: 'mentionFeed', publicPostUrl: url }],
])('whoever follows the address of %s', async (_, answer, followed, place) => {
  vi.spyOn(postLinkClient, 'resolvePostLink').mockResolvedValue(answer as never);
  const follow = vi.fn((_link: PlaceLink) => true);
  const community = { name: 'community', adds: [followLink('community', (_, link) => follow(link))] };
  const shell = createShell({ userId: 'linus', features: [feature, community], report: vi.fn() });
  expect(await openDeepLink(shell, { type: 'publicPost', url })).toBe(true);
  expect(follow.mock.calls).toEqual(followed);
  expect(shell.navigation.getSnapshot()).toMatchObject(place);
});
