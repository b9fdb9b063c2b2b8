import { expect, test, vi } from 'vitest';
import { lookAgain } from '#core/loading/lookAgain.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { explainFailure, pushFailure, socialErrorKey, socialErrorTone } from './socialError.ts';

const failedFetch = (message: string) => new TypeError(message);

test.each<[unknown, isHidden: boolean, string]>([
  ['FRIEND_REQUEST_COOLDOWN', false, 'friendCooldown'],
  [{ status: 403 }, false, 'permission'],
  [{ status: 403 }, true, 'unavailable'],
  [{ httpStatus: 404, code: 'FORBIDDEN' }, false, 'unavailable'],
  [{ code: 'PERMISSION_DENIED' }, true, 'unavailable'],
  [{ code: 'VOICE_PERMISSION_DENIED' }, true, 'permission'],
  [{ code: 'SLUG_FORBIDDEN' }, true, 'permission'],
  [{ code: 'JOIN_NOT_ALLOWED' }, false, 'permission'],
  [{ code: 'JOIN_NOT_ALLOWED' }, true, 'unavailable'],
  [{ status: '403' }, false, 'temporary'],
  [{ status: 413, category: 'validation' }, false, 'fileSize'],
  [{ code: 'FEED_PUBLICATION_INCOMPLETE', category: 'network' }, false, 'publicationIncomplete'],
  [new DOMException('No.', 'NotAllowedError'), false, 'mediaPermission'],
  [failedFetch('Failed to fetch'), false, 'network'],
  [failedFetch('NetworkError when attempting to fetch resource.'), false, 'network'],
  [failedFetch('x is not a function'), false, 'temporary'],
  [{ code: 'NETWORK', isOpen: true }, false, 'unclear'],
  [undefined, false, 'temporary'],
])('%o (hidden: %s) reads as %s', (failure, isHidden, key) => {
  expect(socialErrorKey(failure, isHidden)).toBe(`socialError.${key}`);
  expect(socialErrorTone(failure, isHidden)).toBe(key === 'temporary' ? 'error' : 'info');
});

test('what fails for no known reason fails for the connection while there is none', () => {
  vi.stubGlobal('navigator', { onLine: false });
  expect([{ code: 'UPLOAD_FAILED' }, { status: 403 }].map(failure => socialErrorKey(failure))).toEqual([
    'socialError.network',
    'socialError.permission',
  ]);
  vi.unstubAllGlobals();
});

test.each([
  ['CATEGORY_NOT_FOUND', /category isn’t there/],
  ['DM_GROUP_INVALID', /only add friends/],
  ['EVENT_REQUEST_GONE', /request isn’t open/],
  ['MEETING_WAITING_NOT_FOUND', /request isn’t open/],
  ['SLUG_RESERVED', /Not available/],
])('nobody is told to try again what can’t succeed: %s', (code, words) => {
  expect(explainFailure({ code }, 'en')).toMatch(words);
});

test('of what may be done people are told to look, unless its topic knows better, and see what there is', async () => {
  const failure = { code: 'NETWORK', isOpen: true };
  const look = vi.fn();
  const leave = lookAgain.add(look);
  for (const each of [failure, failure, { code: 'NETWORK' }]) pushFailure(each);
  await Promise.resolve();
  expect(look).toHaveBeenCalledOnce();
  leave();
  expect(explainFailure(failure, 'en', false, undefined, 'It could not be done.')).toMatch(/^The connection broke off/);
  expect(explainFailure(failure, 'en', false, 'programRefusal')).toMatch(/Retry keeps the same request/);
});

test('what nobody has words for is said in those of its topic, and a lost connection is named', () => {
  const explain = (code: string) => explainFailure({ code }, 'en', false, 'inboxRefusal');
  const other = 'Information could not be loaded. You can try again.';
  expect(['ANOTHER_REFUSAL', 'INVALID_RESPONSE', 'NETWORK'].map(explain)).toEqual([
    other,
    other,
    'Check your connection and try again.',
  ]);
});

test('the log learns nothing that a failure says of people', () => {
  const warn = vi.spyOn(loggingService, 'logWarn');
  const correlationId = '0b6f3e5a-9c1d-4e2f-8a7b-1c2d3e4f5a6b';
  pushFailure({ code: 'BLOCKED', message: 'Ada blocked Ben', correlationId });
  pushFailure({ code: 'BLOCKED', correlationId: 'ada@example.org' });
  expect(warn.mock.calls.map(([, fields]) => fields)).toEqual([
    { code: 'socialError.blocked', correlationId },
    { code: 'socialError.blocked' },
  ]);
  warn.mockRestore();
});
