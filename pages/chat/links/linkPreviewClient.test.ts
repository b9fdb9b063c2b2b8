/*
 * Checks link previews in two ways. The first tests send a client's requests to a small sample
 * world and count, refuse or outdate them, to see what is shared, kept and thrown away. The table
 * at the end needs no backend: it gives raw replies to readLinkPreview and compares the fields
 * that matter for each rule.
 */
import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createLinkPreviewClient, type LinkPreviewClient } from './linkPreviewClient.ts';
import { readLinkPreview } from './previews/readLinkPreview.ts';

const world = openSmallWorld();
let backend: ReturnType<typeof sampleBackend>;
let previews: LinkPreviewClient;

// The cache belongs to the backend's requests. With a single backend for both tests, the profile
// that the first one loads would hide the refusal that the second one expects.
beforeEach(() => {
  backend = sampleBackend(world.ben);
  previews = createLinkPreviewClient(backend);
});

const ada = 'https://corvela.example/@ada';
/**
 * The world outlives each test, so its count is compared with an earlier one and not with a fixed
 * number.
 */
const asked = () => world.countRequests('rpc/resolve_zuvan_link_preview_v1');

test('shows people and communities, and asks once', async () => {
  const before = asked();
  // Both spellings have the same canonical address and therefore share one request, although
  // neither has an answer yet when the other starts.
  const [profile, again] = await Promise.all([
    previews.loadLinkPreview(ada),
    previews.loadLinkPreview('corvela.example/@Ada'),
  ]);
  expect(profile).toMatchObject({
    classification: 'PROFILE',
    userId: smallPeople.ada.id,
    handle: 'ada',
    visibility: 'public',
  });
  // The profile is kept twice, under its address and under the person's id.
  expect([again, previews.cachedLinkPreview(ada), previews.cachedProfilePreview(smallPeople.ada.id)]).toEqual([
    profile,
    profile,
    profile,
  ]);
  expect(asked()).toBe(before + 1);
  expect(await previews.loadLinkPreview('https://corvela.example/c/small-world')).toMatchObject({
    classification: 'COMMUNITY',
    communityId: small.community,
    memberCount: 3,
    cta: 'go',
  });
  expect(await previews.loadLinkPreview('https://corvela.example/pricing')).toEqual({ classification: 'UNSUPPORTED' });
});

test('what can’t be had is asked for again, and nobody gets another account’s answer', async () => {
  const mend = world.trouble.refuse('rpc/resolve_zuvan_link_preview_v1', 503);
  expect(await previews.loadLinkPreview(ada)).toEqual({ classification: 'UNAVAILABLE' });
  mend();
  // The client notes the cache scope before it first waits, so the change of subject on the next
  // line comes while this answer is still under way.
  const loading = previews.loadLinkPreview(ada);
  backend.requests.setSubject('somebody else');
  expect(await loading).toEqual({ classification: 'UNAVAILABLE' });
  expect(previews.cachedLinkPreview(ada)).toBeUndefined();
  expect(await previews.loadLinkPreview(ada)).toMatchObject({ classification: 'PROFILE' });
});

/**
 * Takes the place of what the client passes along: here a picture is ours when its address begins
 * with files.example.
 */
const question = {
  url: 'https://corvela.example/aurora',
  isOurMedia: (url: string) => url.startsWith('https://files.example/'),
};
/**
 * Has the fields of a community and of an event at once, so that both kinds of reply can be built
 * from it.
 */
const place = { communityId: 'c', name: 'Aurora', title: 'Open day', eventId: 'e', description: 'All things made' };
/**
 * The emoji takes two UTF-16 units, so initials cut by units would break it. The picture lies
 * elsewhere and has to become null.
 */
const friend = { userId: 'u', displayName: '🦉 Owl', avatarUrl: 'https://elsewhere.example/owl.png' };

test.each([
  [
    'a person’s details only when public',
    {
      classification: 'PROFILE',
      userId: 'u',
      displayName: 'Ada',
      handle: 'ada',
      visibility: 'private',
      shortTitle: 'Maker',
      followerCount: 3,
    },
    { shortTitle: null, followerCount: null },
  ],
  [
    'no name, no card',
    { classification: 'PROFILE', userId: 'u', displayName: ' ', handle: 'ada' },
    { classification: 'UNKNOWN' },
  ],
  [
    'a secret community’s details to nobody',
    { classification: 'COMMUNITY', ...place, visibility: 'secret', mutuals: [friend], cta: 'admin' },
    { description: null, mutuals: [], privacyLabel: 'private', cta: 'request' },
  ],
  [
    'only our own pictures',
    {
      classification: 'COMMUNITY',
      ...place,
      visibility: 'public',
      mutuals: [friend, { userId: 'v' }],
      iconUrl: 'https://files.example/a.png',
    },
    { iconUrl: 'https://files.example/a.png', mutuals: [{ ...friend, avatarUrl: null, initials: '🦉' }] },
  ],
  [
    'an event’s times only when public',
    { classification: 'EVENT', ...place, visibility: 'private', startsAt: '2030-01-01', eventState: 'live' },
    { startsAt: null, eventState: null },
  ],
  ['nothing it doesn’t know', { classification: 'ADVERTISEMENT' }, { classification: 'UNAVAILABLE' }],
])('a preview shows %s', (_, reply, shown) => expect(readLinkPreview(reply, question)).toMatchObject(shown));
