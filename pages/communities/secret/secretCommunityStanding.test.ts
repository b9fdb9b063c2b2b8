import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { users } from '#local/backend/core/accountTables.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { readSecretCommunityStanding, type SecretPurpose } from './secretCommunityStanding.ts';

const world = openSmallWorld();

const read = (purpose: SecretPurpose = 'join') => readSecretCommunityStanding(purpose, sampleBackend(world.cem));
const row = { eligible: false, email_verified: true, account_suspended: false, creation_restricted: false };

test('only a confirmed address opens the way to a secret community', async () => {
  expect(await read()).toBe('eligible');
  world.db(users).update({ id: smallPeople.cem.id }, { email_confirmed_at: null });
  expect(await read()).toBe('EMAIL_VERIFICATION_REQUIRED');
});

test('whoever may found no communities joins them all the same', async () => {
  const restricted = { ...row, creation_restricted: true, reason: 'COMMUNITY_CREATION_RESTRICTED' };
  const mend = world.trouble.refuse('rpc/get_secret_community_email_eligibility', 200, [restricted]);
  expect([await read('create'), await read('join')]).toEqual(['COMMUNITY_CREATION_RESTRICTED', 'eligible']);
  mend();
});

test.each([
  [200, [{ ...row, account_suspended: true, email_verified: false }], 'ACCOUNT_SUSPENDED'],
  [200, [{ ...row, reason: 'ACCOUNT_RESTRICTED' }], 'ACCOUNT_RESTRICTED'],
  [200, [row], 'unavailable'],
  [403, { message: 'denied: REGIONAL_SAFETY_DENIED' }, 'REGIONAL_SAFETY_DENIED'],
  [500, { message: 'no' }, 'unavailable'],
])('an answer of %i with %j means "%s"', async (status, body, standing) => {
  const mend = world.trouble.refuse('rpc/get_secret_community_email_eligibility', status, body);
  expect(await read()).toBe(standing);
  mend();
});
