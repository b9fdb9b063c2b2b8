import { expect, test } from 'vitest';
import { isNewVoiceTokenUsable, isVoiceTokenUsable } from './tokenFreshness.ts';

const now = 1_800_000_000_000;
const seconds = now / 1000;
const write = (claims: object) => `head.${btoa(JSON.stringify(claims)).replace(/=+$/, '')}.signature`;

test.each([
  ['a fresh one', { exp: seconds + 60 }, true],
  ['one that begins within a minute, as clocks differ', { exp: seconds + 600, nbf: seconds + 60 }, true],
  ['one that begins later', { exp: seconds + 600, nbf: seconds + 61 }, false],
  ['one that has ended', { exp: seconds }, false],
  ['one that counts in milliseconds', { exp: now + 60_000 }, false],
  ['one without an end', {}, false],
])('of tokens, %s is judged by what stands in it', (_what, claims, isUsable) => {
  expect(isVoiceTokenUsable(write(claims), new Date(now + 60_000).toISOString(), now)).toBe(isUsable);
});

test.each([
  ['in the future', 1, true],
  ['in the past', -1, false],
])('a token of another form with a date %s', (_when, ahead, isUsable) => {
  expect(isVoiceTokenUsable('opaque', new Date(now + ahead).toISOString(), now)).toBe(isUsable);
});

test.each([-1, 1])('a new token is good however wrong this computer’s clock is', days => {
  const issued = Math.floor(Date.now() / 1000) + days * 86_400;
  const expiresAt = new Date((issued + 600) * 1000).toISOString();
  expect(isNewVoiceTokenUsable(write({ nbf: issued, exp: issued + 600 }), expiresAt)).toBe(true);
});
