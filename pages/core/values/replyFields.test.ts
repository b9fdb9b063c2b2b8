import { expect, test } from 'vitest';
import {
  body,
  digest,
  exactRecord,
  type Field,
  flag,
  id,
  instant,
  isoToMicroseconds,
  label,
  list,
  one,
  optional,
  record,
  text,
  wholeNumber,
} from './replyFields.ts';

const uuid = 'ABCDEF01-0000-0000-0000-000000000000';
const pair = { a: flag, b: optional(flag) };

test.each<[string, Field<unknown>, accepted: unknown[], refused: unknown[]]>([
  ['flag', flag, [true, false], ['true', 1, null]],
  ['one', one<string | number>(1, 'ready'), [1, 'ready'], ['1', 'Ready', undefined]],
  ['wholeNumber', wholeNumber(1, 9), [1, 9], [0, 10, 1.5, Number.NaN, '5']],
  ['id', id, [uuid], ['abc', `${uuid}0`, null]],
  ['digest', digest, ['a1'.repeat(32)], ['A1'.repeat(32), 'a1'.repeat(31), ['a1'.repeat(32)]]],
  ['text', text(3), ['', 'abc', '🐟🐟🐟'], ['abcd', null]],
  ['label', label(3), ['a b', '🐟🐟🐟'], ['', '   ', '\t', 'abcd', null]],
  ['body', body(4), ['a\n\tb'], ['\n', '\u0000', 'abcde']],
  [
    'instant',
    instant,
    ['2024-02-29T00:00:00Z', '2024-01-01T12:00:00.5+03:00', '1970-01-01T00:00:00.123456-23:59'],
    [
      '2023-02-29T00:00:00Z',
      '2024-13-01T00:00:00Z',
      '2024-01-01T24:00:00Z',
      '2024-01-01T00:00:00+24:00',
      '2024-01-01T00:00:00',
      '2024-01-01',
      1_704_067_200_000,
    ],
  ],
  ['optional', optional(flag), [null, true], ['true']],
  ['list', list(flag, 2), [[], [true, false]], [[true, true, true], [1], { length: 0 }]],
  ['record', record(pair), [{ a: true, b: null }], [{ b: true }, [], null, { a: true, b: 1 }]],
  ['exactRecord', exactRecord(pair), [{ b: null, a: true }], [{ a: true }, { a: true, b: null, c: 1 }]],
])('%s takes what has its form and nothing else', (_, read, accepted, refused) => {
  for (const value of accepted) expect(() => read(value, 'it')).not.toThrow();
  for (const value of refused) expect(() => read(value, 'it'), JSON.stringify(value)).toThrow('it');
});

test('a pasted character that nobody sees makes a name or a text no less readable', () => {
  expect([label(9)('Desk\tlamp', 'it'), body(11)('Desk\n\tla\vmp', 'it')]).toEqual(['Desk lamp', 'Desk\n\tla mp']);
});

test('ids can be compared, and fields that nobody knows are left out', () => {
  expect(record({ id, note: optional(flag) })({ id: uuid, more: 1 }, 'it')).toEqual({
    id: uuid.toLowerCase(),
    note: null,
  });
});

test('moments are told apart to the microsecond, wherever they were written down', () => {
  const noon = Date.UTC(2024, 0, 1, 9) * 1_000;
  expect(isoToMicroseconds('2024-01-01T12:00:00.5+03:00')).toBe(noon + 500_000);
  expect(isoToMicroseconds('2024-01-01T09:00:00.000001Z')).toBe(noon + 1);
});
