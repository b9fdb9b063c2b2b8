/*
 * Runs the address service against a small local world, each client being one person, and checks
 * what members, outsiders and the owner get to see and may change. The tests share one database
 * and build on each other: slugs and visibility set in one are still there in the next, so their
 * order matters. Those that change an address replace the global `dispatchEvent`, through which
 * the service announces changes.
 */
import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { communitySlugs } from '#core/identifiers/communitySlugs.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { giveEventAddress } from '#local/backend/modules/communities/eventAddresses.ts';
import { community_events } from '#local/backend/modules/communities/events.ts';
import { former_community_slugs } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPublicAddressService } from './publicAddressService.ts';

const world = openSmallWorld();

/**
 * Each call creates a new service for the person's own client, so the answer depends on who asks.
 */
const resolve = (person: 'ben' | 'cem', communitySlug: string) =>
  createPublicAddressService(sampleBackend(world[person])).resolve({ communitySlug });
const change = (changes: object) => world.db(communities).update({ id: small.community }, changes);

test('an address, also a former one, says how the person stands to its community', async () => {
  world.db(former_community_slugs).insert({ slug: 'tiny-world', community_id: small.community });
  const target = { status: 'found', communityId: small.community };
  expect(await resolve('ben', 'tiny-world')).toMatchObject({ ...target, relation: 'member' });
  // Ben asked with 'tiny-world', yet the current slug is remembered: the service stores the
  // canonical one from the reply, not the one it was asked for.
  expect(communitySlugs.get(small.community)).toBe('small-world');
  expect(await resolve('cem', 'small-world')).toMatchObject({
    ...target,
    relation: 'non-member',
    projection: { name: 'Small world', memberCount: 3 },
  });
});

test('people outside see of a private community its name, and of a secret one nothing', async () => {
  change({ visibility: 'private', description: 'Ours' });
  const { projection } = (await resolve('cem', 'small-world')) as { projection?: object };
  // `toEqual` makes the list complete: the description set above and the member count must not
  // appear.
  expect(projection).toEqual({ kind: 'community', visibility: 'private', name: 'Small world', iconUrl: null });
  change({ visibility: 'secret' });
  // Cem, who is outside, gets the same answer as for an address that doesn't exist, while Ben
  // still finds the community as a member.
  expect([await resolve('cem', 'small-world'), (await resolve('ben', 'small-world')).status]).toEqual([
    { status: 'unknown' },
    'found',
  ]);
});

test('only an answer makes an address unknown', async () => {
  const count = () => world.countRequests('rpc/resolve_public_address_v1');
  const before = count();
  // 'settings' fails the inspection of slugs, so the answer comes without a request and the count
  // stays as it was.
  expect([await resolve('ben', 'settings'), count()]).toEqual([{ status: 'unknown' }, before]);
  const { trouble } = world;
  const path = 'rpc/resolve_public_address_v1';
  // A dropped request and a refusal with 500 must both read as unreachable. Only after `mend` does
  // the backend's own answer turn the same slug into an unknown one.
  for (const begin of [() => trouble.drop(path), () => trouble.refuse(path, 500)]) {
    const mend = begin();
    expect(await resolve('ben', 'no-such-world')).toEqual({ status: 'unreachable' });
    mend();
  }
  expect(await resolve('ben', 'no-such-world')).toEqual({ status: 'unknown' });
});

test('the owner gives the community another address, and the former one leads there', async () => {
  vi.stubGlobal('dispatchEvent', vi.fn());
  // The test about people outside left the community secret.
  change({ visibility: 'public' });
  // The row of the first test is dated back 31 days, 31 × 86,400,000 ms, before Ada renames. Her
  // rename below then counts as a fresh one, and the next attempt meets SLUG_COOLDOWN.
  const longAgo = new Date(Date.now() - 31 * 86_400_000).toISOString();
  world.db(former_community_slugs).update({ slug: 'tiny-world' }, { given_up_at: longAgo });
  const [ada, ben] = [world.ada, world.ben].map(client => createPublicAddressService(sampleBackend(client)));
  const id = small.community;
  expect(dataOf(await ada!.communityAddress(id))).toMatchObject({ slug: 'small-world', canChange: true });
  expect(dataOf(await ben!.communityAddress(id))).toMatchObject({ canChange: false });
  expect(await ben!.changeCommunity(id, 'bens-world')).toMatchObject({ error: { code: 'SLUG_FORBIDDEN' } });

  // The check normalizes what is typed, so a name with capitals and a space will do.
  // `changeCommunity` sends its slug as it is and therefore gets 'night-sky'.
  expect(await ada!.checkAvailability('COMMUNITY_SLUG', 'Night Sky')).toBe('AVAILABLE');
  expect(await ada!.changeCommunity(id, 'night-sky')).toMatchObject({ ok: true });
  // The slug just given up isn't free again, and it still leads to the community, as the next line
  // shows.
  expect(await ada!.checkAvailability('COMMUNITY_SLUG', 'small-world')).toBe('TAKEN');
  expect(await resolve('cem', 'small-world')).toMatchObject({ status: 'found', communityId: id });
  const address = dataOf(await ada!.communityAddress(id));
  expect(address).toMatchObject({ slug: 'night-sky', oldSlug: 'small-world', changeAllowed: false });
  expect(await ada!.changeCommunity(id, 'third-sky')).toMatchObject({ error: { code: 'SLUG_COOLDOWN' } });
  vi.unstubAllGlobals();
});

test('an event changes its address within that of its community', async () => {
  const tell = vi.fn();
  vi.stubGlobal('dispatchEvent', tell);
  const [ada, ben] = [world.ada, world.ben].map(client => createPublicAddressService(sampleBackend(client)));
  const meet = { community_id: small.community, created_by: smallPeople.ada.id, starts_at: '2030-08-12T20:00:00Z' };
  // Both events belong to the same community, so that the slug of one can stand in the way of the
  // other.
  const [perseids, walk] = ['Perseids', 'Night walk'].map(title => {
    const event = world.db(community_events).insert({ ...meet, title });
    giveEventAddress(world.db, event);
    return event.id;
  });
  expect(await ben!.changeEvent(perseids!, 'meteors')).toMatchObject({ error: { code: 'SLUG_FORBIDDEN' } });
  // The community is passed along because event slugs are compared within it. 'Night walk' is
  // normalized and meets the slug of the second event.
  expect(await ada!.checkAvailability('EVENT_SLUG', 'Night walk', small.community)).toBe('TAKEN');
  expect(await ada!.changeEvent(perseids!, 'meteors')).toMatchObject({ ok: true });
  // The announcement names the event and its community, which the caller never passed: it comes
  // from the backend's reply.
  expect(tell.mock.lastCall?.[0]).toMatchObject({ detail: { communityId: small.community, eventId: perseids } });

  // The slug is read from the database because the test before has renamed the community.
  const communitySlug = world.db(communities).need(small.community).slug!;
  const found = await ben!.resolve({ communitySlug, eventSlug: 'perseids' });
  expect(found).toMatchObject({ eventId: perseids });
  expect(dataOf(await ada!.eventAddress(perseids!))).toMatchObject({
    slug: 'meteors',
    oldSlug: 'perseids',
    changeAllowed: false,
  });
  // It stays theirs for a while.
  expect(await ada!.changeEvent(walk!, 'perseids')).toMatchObject({ error: { code: 'SLUG_TAKEN' } });
  vi.unstubAllGlobals();
});
