import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { unchecked_accounts } from '#local/backend/modules/account/eligibility.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { regionalSafetyService } from './regionalSafetyService.ts';

const world = openSmallWorld();
const check = (who: 'cem' | 'nobody' = 'cem') =>
  regionalSafetyService.checkOperation(sampleBackend(world[who]), 'community_join', small.community);

test('only an account whose age and region are checked goes on', async () => {
  expect(await check()).toMatchObject({ ok: true });
  world.db(unchecked_accounts).insert({ user_id: smallPeople.cem.id });
  expect(await check()).toMatchObject({ error: { code: 'REGIONAL_SAFETY_DENIED' } });
  expect(await check('nobody')).toMatchObject({ error: { code: 'AUTH_REQUIRED' } });
});

test.each([
  [403, { message: 'denied: REGIONAL_SAFETY_DENIED' }, 'REGIONAL_SAFETY_DENIED'],
  [200, [{ allowed: 'true' }], 'REGIONAL_SAFETY_UNAVAILABLE'],
  [403, { message: 'no' }, 'REGIONAL_SAFETY_UNAVAILABLE'],
])('an answer of %i with %j means %s', async (status, body, code) => {
  const mend = world.trouble.refuse('rpc/get_current_regional_safety_decision', status, body);
  expect(await check()).toMatchObject({ error: { code } });
  mend();
});
