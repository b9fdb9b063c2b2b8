/*
 * Checks the reckoning behind a long list without a page: which rows lie between two distances,
 * how a span widens, and what survives when the rows change. Most cases start from the same ten
 * rows, two of them measured.
 */
import { expect, test } from 'vitest';
import { RowPlaces } from './rowPlaces.ts';

const rows = (ids: string) => [...ids].map(id => ({ id }));

/** Rows a to j of 10 pixels, of which c and d were seen with 30 and 50. */
function seenList() {
  // The tops come to 0, 10, 20, 50, 100, 110 and so on up to 150, with the end at 160.
  const places = new RowPlaces(rows('abcdefghij'), 10);
  places.measure(2, 30);
  places.measure(3, 50);
  return places;
}

test('finds the rows between two distances', () => {
  const places = seenList();
  expect(places.top(10)).toBe(160);
  expect(places.span(-500, 5)).toEqual({ first: 0, last: 0 });
  // 49 still lies in c, which ends at 50, and 100 is already the top of e.
  expect(places.span(49, 100)).toEqual({ first: 2, last: 4 });
  expect(places.span(155, 9000)).toEqual({ first: 9, last: 9 });
  expect(new RowPlaces([], 10).span(0, 100)).toEqual({ first: 0, last: -1 });
});

test.each([
  [{ first: 4, last: 5 }, 6, { first: 2, last: 7 }],
  [{ first: 0, last: 1 }, 6, { first: 0, last: 5 }],
  [{ first: 8, last: 9 }, 6, { first: 4, last: 9 }],
  [{ first: 3, last: 8 }, 2, { first: 3, last: 8 }],
  [{ first: 3, last: 8 }, 50, { first: 0, last: 9 }],
])('widens %o to %i rows', (span, least, wider) => {
  // Rows 4 to 5 lack four of six and get two on each side. Rows 8 to 9 have none after them, so
  // all four come before.
  expect(seenList().widen(span, least)).toEqual(wider);
});

test.each([
  ['older rows come', 'xyabcdefghij', { first: 4, last: 6 }, 180],
  ['newer rows come', 'abcdefghijxy', { first: 2, last: 4 }, 180],
  ['a row in view goes', 'abdefghij', { first: 2, last: 3 }, 130],
  ['rows change places', 'dcabefghij', { first: 0, last: 4 }, 160],
  ['all are others', 'uvw', { first: 2, last: 2 }, 30],
  ['none is left', '', { first: 0, last: -1 }, 0],
])('keeps heights and the rows in view when %s', (_, ids, span, height) => {
  const before = seenList();
  const places = new RowPlaces(rows(ids), 10, before);
  expect(places.follow({ first: 2, last: 4 }, before)).toEqual(span);
  expect(places.top(ids.length)).toBe(height);
});

test('takes in the next row at once where the end was in view', () => {
  const before = seenList();
  const places = new RowPlaces(rows('abcdefghijxyz'), 10, before);
  // Row 9 was the last and in view, so x joins it while y and z wait.
  expect(places.follow({ first: 6, last: 9 }, before)).toEqual({ first: 6, last: 10 });
});

test('puts gaps in place of missing rows', () => {
  // The second 4 is dropped. Row 5 ends at 120 and row 9 starts at 150, which leaves 30.
  expect(seenList().withGaps([4, 5, 4, 9])).toEqual([
    { row: 4, gap: 100 },
    { row: 5, gap: 0 },
    { row: 9, gap: 30 },
  ]);
});
