/*
 * Pins down what the redaction removes and, just as much, what it must leave readable. Field names
 * are judged by their last words, strings by a list of patterns applied in turn, and nested values
 * by walking down through them. Examples of harmless names and texts stand beside the secret ones,
 * so a rule that is widened too far fails here as well.
 */
import { expect, test } from 'vitest';
import { redactDiagnosticsValue } from './redaction.ts';

test('removes secrets at any depth and leaves codes, counts and flags', () => {
  // `tokenCount` stays because only the end of a name counts, and `hasPassword` because its value
  // is a boolean.
  const input = {
    code: 'PGRST204',
    key: 'enableBots',
    authState: 'signed_in',
    sessionDurationBucket: '5-15m',
    tokenCount: 3,
    hasPassword: true,
    message: 'Edge health is unavailable',
    request: { headers: { Authorization: 'Bearer abc', apikey: 'k' }, message_body: 'hi', sessionId: 's' },
    list: [{ accessToken: 't' }, { roomName: 'r', participants: 2 }],
  };
  expect(redactDiagnosticsValue(input)).toEqual({
    ...input,
    request: {
      headers: { Authorization: '[redacted]', apikey: '[redacted]' },
      message_body: '[redacted]',
      sessionId: '[redacted]',
    },
    list: [{ accessToken: '[redacted]' }, { roomName: '[redacted]', participants: 2 }],
  });
  // The walk builds new objects, so the caller's input keeps its text.
  expect(input.request.message_body).toBe('hi');
});

test('knows a secret by its name, whatever stands around it', () => {
  const names = [
    'tokenHash',
    'ticket',
    'registration_ticket',
    'nonce',
    'x-api-key',
    'cookieHeader',
    'inviteCode',
    'details',
  ];
  // "abc" matches none of the text patterns, so only the name can cause the marker.
  const secrets = Object.fromEntries(names.map(name => [name, 'abc']));
  expect(redactDiagnosticsValue(secrets)).toEqual(Object.fromEntries(names.map(name => [name, '[redacted]'])));
  // `contentHashCount` ends in "count", which is not a wrapping word, so "hash" is never stripped
  // to reach "content".
  const harmless = { errorCode: '42501', contentHashCount: 2, headerName: 'accept', nonceLength: 12 };
  expect(redactDiagnosticsValue(harmless)).toEqual(harmless);
});

// Patterns run in order over the same string. "Bearer abcdefgh123" first becomes "Bearer
// [redacted]", then the Authorization rule replaces the word "Bearer", which gives two markers.
test.each([
  ['refused eyJhbGciOi.eyJzdWIi.c2ln here', 'refused [redacted] here'],
  ['header Authorization: Bearer abcdefgh123', 'header Authorization: [redacted] [redacted]'],
  ['GET /x?access_token=abc&limit=2', 'GET /x?access_token=[redacted]&limit=2'],
  [
    'zuvan://auth/verify-email?token_hash=abc&type=signup',
    'zuvan://auth/verify-email?token_hash=[redacted]&type=signup',
  ],
  ['zuvan://auth/callback?provider=google&code=abc', 'zuvan://auth/callback?provider=google&code=[redacted]'],
  ['https://corvela.test/invite/abc_-12?from=x', 'https://corvela.test/invite/[redacted]?from=x'],
  ['x-api-key: abc, ticket=def', 'x-api-key: [redacted], ticket=[redacted]'],
  ['code=PGRST204', 'code=PGRST204'],
  ['{"password":"hunter2","id":7}', '{"password":"[redacted]","id":7}'],
  ['Cookie: a=1; b=2', 'Cookie: [redacted]'],
  ['sent to ada@example.org', 'sent to [redacted]'],
  ['at file:///C:/Users/Ada%20Bell/AppData/a.js:1:2', 'at file:///C:/Users/[redacted]/AppData/a.js:1:2'],
  ['TOKEN_EXPIRED after 3 tries', 'TOKEN_EXPIRED after 3 tries'],
])('%s becomes %s', (text, expected) => {
  expect(redactDiagnosticsValue(text)).toBe(expected);
});

test('copes with rings, errors and values that JSON refuses', () => {
  // JSON.stringify throws on a bigint, hence the string "1"; the function becomes undefined and
  // drops out.
  const ring: Record<string, unknown> = { big: 1n, run() {}, error: new RangeError('password=x') };
  ring.self = ring;
  const result = redactDiagnosticsValue(ring);
  expect(result).toMatchObject({
    big: '1',
    self: '[circular]',
    error: { name: 'RangeError', message: 'password=[redacted]' },
  });
  expect(() => JSON.stringify(result)).not.toThrow();
});
