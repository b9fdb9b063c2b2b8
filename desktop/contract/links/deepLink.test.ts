import { expect, test } from 'vitest';
import { parseDesktopDeepLink } from './deepLink.ts';

const id = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b';
const state = 's'.repeat(32);
const invite = 'aB'.repeat(32);
const callback = (query: string) => `zuvan://auth/callback?state=${state}&${query}`;

test.each([
  'zuvan://settings',
  'zuvan://friends/',
  'zuvan://invite/abc_-1',
  `zuvan://user/${id.toUpperCase()}`,
  `zuvan://events/${id}`,
  `zuvan://event/${id}`,
  'zuvan://community/sea/channel/harbour/message/m1',
  `zuvan://profile/${'a'.repeat(128)}`,
  `zuvan://meeting/m/room/r?invite=${invite}`,
  'zuvan://meeting/m/channel/c/room/r/session/s/chat/message/x',
  'zuvan://profile/mira.k',
  'zuvan://business/@Quay-1',
  `zuvan://business/quay?category=${id}`,
  `zuvan://business/quay/products/rope?variant=${id}&country=nl`,
  callback('provider=google&code=12345678'),
  callback(`provider=steam&exchange=${state}`),
  callback('provider=google&error=access_denied'),
  `zuvan://auth/session?nonce=${state}`,
  'zuvan://auth/reset-password?token_hash=12345678&type=recovery',
  'https://corvela.example/@quay.side',
  `https://www.corvela.example/@${'a'.repeat(24)}/`,
])('hands %s to the page', link => {
  expect(parseDesktopDeepLink(link)).toEqual({ ok: true, kind: 'renderer', url: link });
});

test('only brings the window forward for the bare way back from a browser', () => {
  expect(parseDesktopDeepLink('zuvan://auth/open')).toMatchObject({ kind: 'focus' });
});

test.each([
  ['no text', 7],
  ['an unknown route', 'zuvan://admin/x'],
  ['a route of the language itself', 'zuvan://constructor/x'],
  ['an upper-case route', 'zuvan://Invite/x'],
  ['a settings path', 'zuvan://settings/audio'],
  ['a query where none belongs', 'zuvan://friends?x=1'],
  ['an opening link with a query', 'zuvan://auth/open?x=1'],
  ['an auth link with more segments', 'zuvan://auth/open/x'],
  ['an auth link without an action', 'zuvan://auth'],
  ['a double slash', 'zuvan://community//channel/c'],
  ['a dot segment', 'zuvan://invite/..'],
  ['an encoded dot segment', 'zuvan://invite/%2e%2E/x'],
  ['a double escape', 'zuvan://business/a%252f'],
  ['a stray escape', 'zuvan://business/a%zz'],
  ['broken UTF-8', 'zuvan://business/%ff'],
  ['a port', 'zuvan://invite:80/x'],
  ['a user', 'zuvan://me@invite/x'],
  ['a fragment', 'zuvan://invite/x#y'],
  ['white space', 'zuvan://invite/x y'],
  ['a control character', 'zuvan://invite/x\u0000'],
  ['an endless link', `zuvan://invite/${'x'.repeat(2048)}`],
  ['a segment that is too long', `zuvan://profile/${'a'.repeat(129)}`],
  ['a person without an id', 'zuvan://user/ada'],
  ['an invite to a chat', `zuvan://meeting/m/channel/c/room/r/chat?invite=${invite}`],
  ['a short invite', 'zuvan://meeting/m/room/r?invite=ab'],
  ['another part of a business', 'zuvan://business/quay/people/ada'],
  ['a long country', 'zuvan://business/quay/products/rope?country=nld'],
  ['a repeated parameter', 'zuvan://business/quay/products/rope?country=nl&country=de'],
  ['a callback with two results', callback('provider=google&code=12345678&error=x')],
  ['a callback with the result of another provider', callback('provider=steam&code=12345678')],
  ['an error that looks like an address', callback('provider=google&error=JavaScript:alert(1)')],
  ['a short handle', 'https://corvela.example/@ab'],
  ['a handle with two dots', 'https://corvela.example/@a..b'],
  ['a handle in capitals', 'https://corvela.example/@Ada'],
  ['a profile with a query', 'https://corvela.example/@ada?x=1'],
  ['a profile elsewhere', 'https://corvela.example.org/@ada'],
  ['a plain web address', 'http://corvela.example/@ada'],
])('refuses %s', (_, link) => {
  expect(parseDesktopDeepLink(link)).toEqual({ ok: false, reason: 'DEEP_LINK_UNSUPPORTED' });
});

test('takes links of up to 2048 characters', () => {
  const longest = callback(`provider=google&error=${'%E2%82%AC'.repeat(216)}`).padEnd(2048, 'x');
  expect([longest, `${longest}x`].map(link => parseDesktopDeepLink(link).ok)).toEqual([true, false]);
});
