/*
 * Follows links through the functions that find and judge them in a text. The tables go from
 * cutting an address out of a word, over judging addresses outside and choosing the one that gets
 * a card, to links that open inside the application. The expected values are written out in full,
 * so a change in spelling, such as a lost slash or a capital letter, shows up as well.
 */
import { expect, test } from 'vitest';
import { buildMessageDeepLink, buildMessageWebLink, parsePostLinkTarget } from '#shell/links/postLinkTarget.ts';
import { parseExternalLink } from './externalLinks.ts';
import { findPreviewableLink } from './findPreviewableLink.ts';
import { readInAppLink } from './inAppLink.ts';
import { findInlineLinkTarget, findLinkOnlyTarget } from './productLinks.ts';
import { splitLinkToken } from './splitLinkToken.ts';

/**
 * Three valid ids that differ in their first digit, so that a mix-up between community, channel
 * and message would be noticed.
 */
const [communityId, channelId, messageId] = ['a', 'b', 'c'].map(digit => `${digit}f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b`);
const message = { communityId: communityId!, channelId: channelId!, messageId: messageId! };

// Each row has the piece, then what stands before the address, the address and what follows.
// Brackets that the address opened itself stay with it: "a_(b))," loses only the outer one. A
// hyphen at the end of an invitation code stays too. Where nothing is found, the whole piece
// counts as what stands before.
test.each([
  ['https://a.example/x!?', '', 'https://a.example/x', '!?'],
  ['(https://a.example/a_(b)),', '(', 'https://a.example/a_(b)', '),'],
  ['“https://a.example/x”.', '“', 'https://a.example/x', '”.'],
  ['(Corvela.Example/@ada)', '(', 'Corvela.Example/@ada', ')'],
  ['www.corvela.example/aurora…', '', 'www.corvela.example/aurora', '…'],
  ['zuvan://user/1;', '', 'zuvan://user/1', ';'],
  ['zuvan://invite/aB3_xyz-.', '', 'zuvan://invite/aB3_xyz-', '.'],
  ['notcorvela.example/@ada', 'notcorvela.example/@ada', '', ''],
  ['README.md', 'README.md', '', ''],
  ['ada@a.example', 'ada@a.example', '', ''],
])('in "%s" the address is found', (piece, before, url, after) =>
  expect(splitLinkToken(piece)).toEqual({ before, url, after }),
);

test.each([
  [
    'https://www.bank.example/login/',
    'https://www.bank.example/login/',
    'www.bank.example/login',
    'bank.example',
    false,
  ],
  ['https://münchen.example', 'https://xn--mnchen-3ya.example/', 'münchen.example', 'xn--mnchen-3ya.example', false],
  ['https://президент.рф/', 'https://xn--d1abbgf6aiiy.xn--p1ai/', 'президент.рф', 'xn--d1abbgf6aiiy.xn--p1ai', false],
  ['https://ресурс.рф/', 'https://xn--e1avbdbk.xn--p1ai/', 'ресурс.рф', 'xn--e1avbdbk.xn--p1ai', false],
  // A Cyrillic "а", then nothing but look-alikes.
  ['https://bаnk.example', 'https://xn--bnk-6cd.example/', 'bаnk.example', 'xn--bnk-6cd.example', true],
  ['https://аррӏе.example', 'https://xn--80ak6aa92e.example/', 'аррӏе.example', 'xn--80ak6aa92e.example', true],
  ['https://ｂank.example', 'https://bank.example/', 'ｂank.example', 'bank.example', true],
  // Latin all through, but letters of phonetics.
  ['https://bɑnk.example', 'https://xn--bnk-gsb.example/', 'bɑnk.example', 'xn--bnk-gsb.example', true],
  ['https://xn--bnk-gsb.example', 'https://xn--bnk-gsb.example/', 'xn--bnk-gsb.example', 'xn--bnk-gsb.example', true],
  // What looks like a slash belongs to the name.
  [
    'https://bank.example∕login.evil.example',
    'https://bank.xn--examplelogin-ni5g.evil.example/',
    'bank.example∕login.evil.example',
    'bank.xn--examplelogin-ni5g.evil.example',
    true,
  ],
  ['http://3232235777/', 'http://192.168.1.1/', '3232235777', '192.168.1.1', true],
  [
    'https://corvela.example.bank.example/',
    'https://corvela.example.bank.example/',
    'corvela.example.bank.example',
    'corvela.example.bank.example',
    true,
  ],
  [
    'https://status.corvela.example/',
    'https://status.corvela.example/',
    'status.corvela.example',
    'status.corvela.example',
    false,
  ],
])('%s is judged by where it leads', (address, url, displayUrl, domain, suspicious) =>
  expect(parseExternalLink(address)).toEqual({ url, displayUrl, domain, suspicious }),
);

// In the first address "bank.example" is a user name and the host comes after the "@". The others
// have a scheme that isn't for the web, or none.
test.each(['https://bank.example@evil.example/', 'javascript:alert(1)', 'zuvan://friends', 'bank.example'])(
  '%s leads nowhere outside',
  address => expect(parseExternalLink(address)).toBeNull(),
);

test('a long address is shown in part', () => {
  const { url, displayUrl } = parseExternalLink(`https://a.example/${'x'.repeat(200)}`)!;
  expect([url.length, displayUrl.length]).toEqual([218, 65]);
});

// Code blocks and links into the application give no card, and a full stop after an address isn't
// part of it.
test.each([
  ['Look: https://a.example/x.', 'https://a.example/x', false],
  ['I read https://a.example/x twice', 'https://a.example/x', false],
  ['[a.example](https://a.example/x)', 'https://a.example/x', false],
  ['```\nhttps://a.example/x\n```', null, false],
  ['https://corvela.example/@ada', null, false],
  // It names another place than it leads to: no card may lead there without a question.
  ['[bank.example](https://evil.example/login) https://a.example/x', 'https://evil.example/login', true],
])('%j has a card for %s, suspicious: %s', (body, url, suspicious) => {
  const found = findPreviewableLink(body);
  expect([found?.url ?? null, found?.suspicious ?? false]).toEqual([url, suspicious]);
});

// The web form and the application's own form name the same message, and readInAppLink turns the
// first into the second.
test('links to messages can be read again', () => {
  const link = buildMessageDeepLink(message);
  expect(parsePostLinkTarget(link)).toEqual(message);
  expect(parsePostLinkTarget(buildMessageWebLink(message))).toEqual(message);
  expect(readInAppLink(buildMessageWebLink(message))).toEqual({ url: link, place: { type: 'community', ...message } });
});

// The handle is put in lower case, but a tab stays in the address although the parsed one lacks
// it. Links for signing in give null even though the application has a scheme for them.
test.each([
  ['corvela.example/@Ada', 'https://corvela.example/@ada'],
  ['corvela.example/@ada?tab=badges', 'https://corvela.example/@ada?tab=badges'],
  ['https://www.corvela.example/aurora', 'https://corvela.example/aurora'],
  ['https://corvela.example/aurora.evil.example', null],
  ['https://corvela.example/pricing', null],
  ['zuvan://auth/open', null],
  ['zuvan://auth/reset-password?code=12345678', null],
  ['https://elsewhere.example/@ada', null],
])('%s opens %s inside', (address, url) => expect(readInAppLink(address)?.url ?? null).toBe(url));

test('a link to a meeting keeps its invitation', () => {
  // The link has to come back exactly as written, because the address that parsing yields has no
  // invitation in it.
  const link = `zuvan://meeting/${communityId}/room/one?invite=${'a'.repeat(64)}`;
  expect(readInAppLink(link)?.url).toBe(link);
});

// The short form "/c/aurora" and "/aurora" have one canonical address. Null rows are checked with
// the same three calls, so they must give nothing in any position.
test.each([
  ['corvela.example/@ada', { kind: 'profile', handle: 'ada', canonicalUrl: 'https://corvela.example/@ada' }],
  ['https://corvela.example/c/aurora', { kind: 'community', canonicalUrl: 'https://corvela.example/aurora' }],
  [
    '(https://corvela.example/aurora/open-day)',
    { kind: 'event', canonicalUrl: 'https://corvela.example/aurora/open-day' },
  ],
  [buildMessageDeepLink(message), { kind: 'post', canonicalUrl: buildMessageDeepLink(message), post: message }],
  ['zuvan://invite/abcd_-12', { kind: 'invitation', canonicalUrl: 'zuvan://invite/abcd_-12', code: 'abcd_-12' }],
  ['zuvan://friends', null],
  ['https://a.example/@ada', null],
])('%s gets a card', (link, target) => {
  // Blanks around the link don't matter, but a single word beside it does, as the next line shows.
  expect(findLinkOnlyTarget(` ${link}\n`)).toEqual(target);
  expect(findLinkOnlyTarget(`See ${link}`)).toBeNull();
  // The search passes over an outside address, crosses a line break and leaves the comma out.
  expect(findInlineLinkTarget(`See https://a.example and\n${link}, Ada`)).toEqual(target);
});
