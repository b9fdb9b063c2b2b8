import { expect, test } from 'vitest';
import { publicKeyRole } from './publicBackendKey.ts';

const token = (claims: unknown) => `head.${Buffer.from(JSON.stringify(claims)).toString('base64url')}.signature`;

test.each([
  ['a publishable key', ' sb_publishable_local ', 'anon'],
  ['an anonymous token', token({ role: 'anon' }), 'anon'],
  ['a service token', token({ role: 'service_role' }), 'service_role'],
  ['a secret key', 'sb_secret_abc', 'service_role'],
  ['a key that names its role', 'my-service-role-key', 'service_role'],
  ['a list instead of claims', token(['anon']), null],
  ['a token that is not JSON', 'a.b.c', null],
  ['a publishable prefix alone', 'sb_publishable_', null],
  ['an endless key', `sb_publishable_${'a'.repeat(4096)}`, null],
])('%s', (_, key, role) => {
  expect(publicKeyRole(key)).toBe(role);
});
