/*
 * Checks which categories findFirstSeen picks for the first picture, using a list of equal
 * categories so that the rows can be counted by hand.
 */
import { expect, test } from 'vitest';
import { sampleChannel } from '../../rules/sampleCommunity.ts';
import { findFirstSeen } from './findFirstSeen.ts';

/**
 * An open category takes 11 rows, its heading and 10 channels, so category n begins at row 11 × n
 * while all are open.
 */
const categories = Array.from({ length: 20 }, (_, number) => ({
  id: `${number}`,
  channels: Array.from({ length: 10 }, (_, place) => sampleChannel(`${number}-${place}`)),
}));

/**
 * Room for exactly 25 rows at the least height of 27.
 */
const height = 25 * 27;

// Channel 10-4 stands in row 110 + 1 + 4 = 115, so rows 90 to 140 count. Category 8 ends at row 98
// and 12 begins at 132; 7 ends at 87 and 13 begins at 143, so both are out.
test.each([
  ['nothing in the list', 'elsewhere', ['0', '1', '2']],
  ['the first channel', '0-0', ['0', '1', '2']],
  ['one far down', '10-4', ['8', '9', '10', '11', '12']],
])('with %s open, the first picture has the categories around it', (_, open, expected) => {
  const listed = categories.map(category => ({ category, isOpen: true }));
  expect([...findFirstSeen(listed, open, height)]).toEqual(expected);
});

// Ten closed categories take one row each, 0 to 9. Category 10 then begins at row 10, within the
// 25, where it would begin at 110 if all were open.
test('categories that are closed leave their room to others', () => {
  const listed = categories.map(category => ({ category, isOpen: Number(category.id) > 9 }));
  expect(findFirstSeen(listed, 'elsewhere', height).has('10')).toBe(true);
});
