import { expect, test } from 'vitest';
import { sampleToken, sampleUserId } from './session/sampleSession.ts';
import { getAccountSessionKey, getAuthSessionBindingKey } from './sessionBinding.ts';

const session = (access_token: string, id = sampleUserId) => ({ user: { id }, access_token });

test('a sign-in keeps its keys when its token is refreshed', () => {
  const key = getAuthSessionBindingKey(session(sampleToken('ab')));
  expect(JSON.parse(key ?? '')).toEqual([
    'http://127.0.0.1:55421/auth/v1',
    sampleUserId,
    'abababab-2222-4222-8222-222222222222',
  ]);
  expect(getAuthSessionBindingKey(session(sampleToken('ab', { turn: 1 })))).toBe(key);
  expect(getAuthSessionBindingKey(session(sampleToken('cd')))).not.toBe(key);
  expect(getAccountSessionKey(session(sampleToken('ab')))).toBe(`${sampleUserId}:abababab-2222-4222-8222-222222222222`);
});

test.each([
  ['another user', sampleToken('ab', { sub: '33333333-3333-4333-8333-333333333333' })],
  ['no session id', sampleToken('ab', { session_id: 'x' })],
  ['an issuer with a query', sampleToken('ab', { iss: 'https://a.example/?b' })],
  ['a plain issuer elsewhere', sampleToken('ab', { iss: 'http://a.example' })],
  ['an issuer in spaces', sampleToken('ab', { iss: ' https://a.example' })],
  ['invalid UTF-8', `a.${btoa('{"sub":"\xff"}').replaceAll('=', '')}.b`],
  ['four parts', `${sampleToken('ab')}.c`],
  ['an endless token', `${sampleToken('ab')}${'c'.repeat(16_384)}`],
])('no key for a token with %s', (_, token) => {
  expect(getAuthSessionBindingKey(session(token))).toBeNull();
});
