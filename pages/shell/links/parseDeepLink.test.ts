import { afterEach, expect, test, vi } from 'vitest';
import type { DeepLinkAction, DeepLinkRefusal } from './deepLink.ts';
import { parseDeepLink } from './parseDeepLink.ts';

const id = '3F2B8C1A-5D4E-4F60-9A7B-0C1D2E3F4A5B';
const uuid = id.toLowerCase();
const state = 's'.repeat(32);
const inviteToken = 'aB'.repeat(32);
const room = { communityId: 'c', channelId: 'ch', roomId: 'r' };
const web = 'https://corvela.example';

/** Without a third member the link is its own canonical address. */
test.each<[link: string, action: DeepLinkAction, url?: string]>([
  ['  zuvan://friends?x=1 ', { type: 'friends' }, 'zuvan://friends'],
  ['zuvan://invite/abc_-12/more', { type: 'invite', code: 'abc_-12' }, 'zuvan://invite/abc_-12'],
  ['zuvan://community/c?from=x#top', { type: 'community', communityId: 'c' }, 'zuvan://community/c'],
  [
    'zuvan://community/c/channel/ch/message/m',
    { type: 'community', communityId: 'c', channelId: 'ch', messageId: 'm' },
  ],
  [`zuvan://clips/${id}`, { type: 'clips', clipId: uuid }, `zuvan://clips/${uuid}`],
  [`zuvan://events/${id}`, { type: 'event', eventId: uuid }, `zuvan://events/${uuid}`],
  [`zuvan://event/${uuid}`, { type: 'event', eventId: uuid }, `zuvan://events/${uuid}`],
  [`${web}/events/${uuid}`, { type: 'event', eventId: uuid }],
  [`zuvan://user/${id}`, { type: 'profileUser', userId: uuid }, `zuvan://user/${uuid}`],
  ['zuvan://profile/Ada.Lovelace', { type: 'profile', username: 'ada.lovelace' }],
  ['zuvan://live-now/l', { type: 'liveNow', liveSessionId: 'l' }],
  ['zuvan://dm/d', { type: 'directMessage', conversationId: 'd' }],
  ['zuvan://radio/c/session/s', { type: 'radio', communityId: 'c', sessionId: 's' }],
  ['zuvan://podcast/c/episode/e', { type: 'podcast', communityId: 'c', episodeId: 'e' }],
  [
    `zuvan://meeting/c/room/r?invite=${inviteToken}`,
    { type: 'meeting', communityId: 'c', roomId: 'r', inviteToken },
    'zuvan://meeting/c/room/r',
  ],
  ['zuvan://meeting/c/channel/ch/room/r/session/s', { type: 'meeting', ...room, sessionId: 's' }],
  ['zuvan://meeting/c/channel/ch/room/r/chat', { type: 'meetingChat', ...room }],
  [
    'zuvan://meeting/c/channel/ch/room/r/session/s/chat/message/m',
    { type: 'meetingChat', ...room, sessionId: 's', messageId: 'm' },
  ],
  [
    'zuvan://business/@quay/products/rope',
    { type: 'business', target: { businessSlug: 'quay', productSlug: 'rope', variantId: null, countryCode: null } },
  ],
  ['zuvan://auth/open', { type: 'authOpen' }],
  [
    `zuvan://auth/callback?provider=google&state=${state}&code=12345678`,
    { type: 'authCallback', provider: 'google', state, code: '12345678' },
  ],
  [
    `zuvan://auth/callback?provider=steam&state=${state}&exchange=${state}`,
    { type: 'authCallback', provider: 'steam', state, exchange: state },
  ],
  ['zuvan://auth/session?nonce=short&error=Too%20late', { type: 'sessionContinue', error: 'Too late' }],
  [
    'zuvan://auth/verify-email?token_hash=12345678',
    { type: 'emailVerification', tokenHash: '12345678', authType: 'signup' },
    'zuvan://auth/verify-email',
  ],
  [`${web}/clip/${id}?t=3`, { type: 'clips', clipId: id }, `${web}/clip/${id}`],
  [`${web}/live-now/${uuid}`, { type: 'liveNow', liveSessionId: uuid }],
  [`${web}/invite/abc_-12?from=x`, { type: 'invite', code: 'abc_-12' }, `${web}/invite/abc_-12`],
  [`${web}/c/night-sky#now`, { type: 'publicAddress', communitySlug: 'night-sky' }, `${web}/c/night-sky`],
  [`${web}/c/night-sky/posts/${uuid}`, { type: 'publicPost', url: `${web}/c/night-sky/posts/${uuid}` }],
  [
    `${web}/b/quay`,
    { type: 'business', target: { businessSlug: 'quay', productSlug: null, variantId: null, countryCode: null } },
    `${web}/business/@quay`,
  ],
  [
    `${web}/business/dashboard/team?team_invitation=1&locale=en`,
    { type: 'businessTeam' },
    `${web}/business/dashboard/team`,
  ],
  [
    `${web}/business/dashboard/team?team_invitation=${uuid}&locale=de`,
    { type: 'businessTeam', invitation: { invitationId: uuid, locale: 'de' } },
  ],
  [
    `${web}/business/@quay`,
    { type: 'business', target: { businessSlug: 'quay', productSlug: null, variantId: null, countryCode: null } },
  ],
  [`${web}/@ada`, { type: 'profile', username: 'ada' }],
  [`${web}/@ada?tab=badges`, { type: 'profile', username: 'ada', tab: 'badges' }, `${web}/@ada`],
  [`${web}/night-sky/perseids`, { type: 'publicAddress', communitySlug: 'night-sky', eventSlug: 'perseids' }],
  ['http://127.0.0.1:4711/auth/reset-password?code=12345678', { type: 'passwordRecovery', code: '12345678' }],
])('%s', (link, action, url = link) => {
  expect(parseDeepLink(link)).toEqual({ ok: true, url, action });
});

test.each<[DeepLinkRefusal, links: string[]]>([
  ['INVALID_DEEP_LINK', ['', 'friends', 'zuvan://me@friends', `zuvan://invite/${'x'.repeat(2048)}`]],
  [
    'UNSUPPORTED_DEEP_LINK_PROTOCOL',
    ['ftp://corvela.example/@ada', `${web}/settings`, 'https://elsewhere.example/auth/verify-email?code=12345678'],
  ],
  [
    'UNSUPPORTED_DEEP_LINK_ROUTE',
    [
      'zuvan://settings',
      'zuvan://constructor/x',
      'zuvan://Friends',
      'zuvan://auth/open?x=1',
      'zuvan://meeting/c',
      'zuvan://clips/first',
      `zuvan://clips/${id}?x=1`,
      'zuvan://dm/a/b',
    ],
  ],
  [
    'INVALID_AUTH_CALLBACK',
    [
      `zuvan://auth/callback?provider=google&state=${state}&exchange=${state}`,
      `zuvan://auth/callback?provider=google&state=${state}&code=12345678&error=x`,
      `zuvan://auth/callback?provider=google&state=${state}&state=${state}&code=12345678`,
      `zuvan://auth/callback?provider=google&state=${state}&error=${'x'.repeat(241)}`,
      `zuvan://auth/session?nonce=${state}&next=x`,
      `https://elsewhere.example/auth/callback?provider=google&state=${state}&code=12345678`,
    ],
  ],
  ['INVALID_PASSWORD_RECOVERY_LINK', ['zuvan://auth/reset-password?type=signup&code=12345678']],
  ['INVALID_EMAIL_VERIFICATION_LINK', ['zuvan://auth/verify-email?type=recovery&code=12345678']],
  ['INVALID_BUSINESS_LINK', ['zuvan://business:80/@quay', 'zuvan://business/quay']],
  ['INVALID_INVITE_CODE', ['zuvan://invite']],
  ['INVALID_COMMUNITY_ID', ['zuvan://community']],
  ['INVALID_CHANNEL_LINK', ['zuvan://community/c/chat', 'zuvan://community/c/channel']],
  ['INVALID_MESSAGE_LINK', ['zuvan://community/c/channel/ch/thread/t']],
  ['INVALID_MEETING_LINK', ['zuvan://meeting/c/room/r/chat']],
  ['INVALID_MEETING_CHAT_LINK', ['zuvan://meeting/c/channel/ch/room/r/notes']],
  [
    'INVALID_MEETING_INVITE_LINK',
    [
      ...['invite=', `invite=${'a'.repeat(63)}`, `invite=${inviteToken}&invite=${inviteToken}`, 'x=1'].map(
        query => `zuvan://meeting/c/room/r?${query}`,
      ),
      `zuvan://meeting/c/channel/ch/room/r/chat?invite=${inviteToken}`,
    ],
  ],
])('%s', (reason, links) => {
  for (const link of links) expect(parseDeepLink(link), link).toEqual({ ok: false, reason });
});

afterEach(() => vi.unstubAllGlobals());

test('in a browser the way back may lead to the page itself', () => {
  vi.stubGlobal('document', { documentElement: { dataset: { runtime: 'web' } } });
  vi.stubGlobal('location', { origin: 'http://localhost:4000' });
  const callback = `http://localhost:4000/auth/callback?provider=google&state=${state}&code=12345678`;
  expect(parseDeepLink(`${callback}&app=1`)).toMatchObject({ ok: true, url: callback });
  expect(parseDeepLink(`${callback}&app=2`)).toEqual({ ok: false, reason: 'INVALID_AUTH_CALLBACK' });
  expect(parseDeepLink('http://127.0.0.1:4711/auth/reset-password?code=12345678').ok).toBe(false);
});
