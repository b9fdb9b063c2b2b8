/*
 * Covers finding mentions in finished text and completing one at the caret. In the tables for
 * completion, "|" marks the caret in both input and result, and null means that nothing there can
 * be completed.
 */
import { expect, test } from 'vitest';
import {
  chooseMention,
  countMentionsOf,
  extractMentionHandles,
  findMentionQuery,
  insertMention,
  isMentionNotificationEnabled,
  parseMentions,
} from './mentions.ts';

test('tells where a mention stands, without the dot that ends the sentence', () => {
  // The pattern first takes "Ada." because dots may stand inside a handle. Trailing dots are then
  // stripped, so the end is 4 + 1 + 3 = 8, exclusive.
  expect(parseMentions('Ask @Ada. Or @HERE!')).toEqual([
    { kind: 'handle', raw: 'Ada', normalized: 'ada', start: 4, end: 8 },
    { kind: 'here', raw: 'HERE', normalized: 'here', start: 13, end: 18 },
  ]);
});

// An unclosed backtick protects nothing, since inline code must close on its own line.
// "notcorvela.example" is no link because the service domain must begin at a word boundary.
test.each([
  ['@ada and (@ada), @mary.s', ['ada', 'mary.s']],
  ['mail ada@example.org, é@ada, _@ada, @_ada, @ad', []],
  ['`@ada` ``` \n@ada\n``` @mary', ['mary']],
  ['`@ada\n`@mary', ['ada', 'mary']],
  ['https://a.example/@ada WWW.a.example/@ada zuvan://@ada corvela.example/@ada <www.a.example>@mary', ['mary']],
  ['notcorvela.example/@ada', ['ada']],
  ['@everyone @support', []],
  [null, []],
])('%s mentions %j', (body, handles) => expect(extractMentionHandles(body)).toEqual(handles));

test.each([
  ['Hi @al|', 'Hi @alice |'],
  ['Hi @al|, you', 'Hi @alice|, you'],
  ['Hi @al|ex there', 'Hi @alice| there'],
  ['Hi @al|ex. There', 'Hi @alice|. There'],
  ['Hi @_|', 'Hi @alice |'],
  ['Hi @|', null],
  [`Hi @${'a'.repeat(25)}|`, null],
  ['Hi al@ex|', null],
  ['お願いします@al|', 'お願いします @alice |'],
  ['ขอบคุณครับ@al|', 'ขอบคุณครับ @alice |'],
  ['See https://a.example/@al|', null],
  ['Run `x` then `y @al|', 'Run `x` then `y @alice |'],
])('choosing alice in "%s" gives %s', (typed, expected) => {
  const caret = typed.indexOf('|');
  const body = typed.replace('|', '');
  const result = insertMention(body, caret, 'alice');
  expect(findMentionQuery(body, caret) === null).toBe(expected === null);
  expect(result && `${result.body.slice(0, result.caret)}|${result.body.slice(result.caret)}`).toBe(expected);
});

test.each([
  ['Hi @|', 'Hi @alice |'],
  ['Hi @al|', 'Hi @alice |'],
  ['Hi @Élo|, you', 'Hi @alice|, you'],
  ['mail al@|', null],
  ['See https://a.example/@|', null],
])('choosing alice at once in "%s" gives %s', (typed, expected) => {
  const result = chooseMention(typed.replace('|', ''), typed.indexOf('|'), 'alice');
  expect(result && `${result.body.slice(0, result.caret)}|${result.body.slice(result.caret)}`).toBe(expected);
});

test('counts what calls a member', () => {
  expect(countMentionsOf('@ada @everyone @mary @Ada', { username: 'Ada' })).toBe(3);
});

test.each([
  [{}, true],
  [{ mentions: false }, false],
  [{ mentionAudience: 'nobody' }, false],
  [{ mentionAudience: 'following_friends' }, true],
] as const)('with the settings %j mentions may reach the desktop: %s', (settings, expected) => {
  expect(isMentionNotificationEnabled(settings)).toBe(expected);
});
