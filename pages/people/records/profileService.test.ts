/*
 * Runs the profile service against a small local backend. It checks that changes are tidied and
 * then read by others as far as privacy allows, that they keep their order and their owner, and
 * that faulty ones never leave the device. All tests share one world, so what one of them writes
 * is still there for the next.
 */
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { profile_privacy } from '#local/backend/modules/people/privacyTable.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import type { ProfilePatch } from './profilePatch.ts';
import { createProfileService } from './profileService.ts';

const world = openSmallWorld();
const { ada, ben } = smallPeople;

test('people change what they say of themselves, and others read it unless they may not', async () => {
  const own = createProfileService(sampleBackend(world.ada));
  const changed = await own.updateCurrentProfile({
    displayName: ' Ada King ',
    status: 'busy',
    statusText: 'New to Corvela',
    bio: ' Likes engines ',
    location: '  ',
    tags: [' maths '],
  });
  const said = { displayName: 'Ada King', bio: 'Likes engines', tags: ['maths'] };
  // The spaces are gone, and the placeholder words have become an empty status text. The blank
  // location was sent as null and comes back as undefined.
  expect(dataOf(changed)).toMatchObject({ ...said, status: 'busy', statusText: '' });
  expect(dataOf(changed)?.location).toBeUndefined();
  expect(dataOf(await own.getCurrentProfile())).toEqual(dataOf(changed));

  const others = createProfileService(sampleBackend(world.ben));
  // Two readings of the same person at the same time have to agree.
  const [one, same] = await Promise.all([others.getProfileById(ada.id), others.getProfileById(ada.id)]);
  expect(dataOf(one)).toMatchObject(said);
  expect(same).toEqual(one);
  world.db(profile_privacy).update({ user_id: ada.id }, { profile_visibility: 'friends' });
  // A new service is asked, so nothing that the earlier one may remember can answer. A hidden
  // profile is no error: the answer is ok, with null as its data.
  expect(await createProfileService(sampleBackend(world.ben)).getProfileById(ada.id)).toEqual({ ok: true, data: null });
});

test('changes are made one after another, and never for somebody who has signed in meanwhile', async () => {
  const backend = sampleBackend(world.ben);
  const service = createProfileService(backend);
  // None of the three calls waits for the one before. That "third" is stored in the end shows that
  // the last call was also applied last.
  await Promise.all(['first', 'second', 'third'].map(bio => service.updateCurrentProfile({ bio })));
  // The client now belongs to cem while the change expects ben. It is refused, and the bios below
  // show that neither of them received "late".
  const elsewhere = createProfileService({ ...backend, getClient: () => world.cem });
  const late = await elsewhere.updateCurrentProfile({ bio: 'late' }, { expectedUserId: ben.id });
  expect(late).toMatchObject({ error: { code: 'AUTH_REQUIRED' } });
  expect([ben, smallPeople.cem].map(({ id }) => world.db(profiles).get(id)?.bio)).toEqual(['third', null]);
});

// The long ones are just past their limits: 81 letters for 80, 501 for 500, 13 tags for 12. The
// others are blank.
test.each<[ProfilePatch]>([
  [{ displayName: ' ' }],
  [{ displayName: 'a'.repeat(81) }],
  [{ bio: 'a'.repeat(501) }],
  [{ tags: Array(13).fill('tag') }],
  [{ tags: [' '] }],
])('a profile that can’t hold %j is left as it is', async patch => {
  const service = createProfileService(sampleBackend(world.ben));
  // Earlier tests have sent such requests in the same world, so the count is compared with this
  // one and not with zero.
  const asked = world.countRequests('rpc/update_own_profile_domain');
  expect(await service.updateCurrentProfile(patch)).toMatchObject({ error: { code: 'VALIDATION_ERROR' } });
  expect(world.countRequests('rpc/update_own_profile_domain')).toBe(asked);
});
