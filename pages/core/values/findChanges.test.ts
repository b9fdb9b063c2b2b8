import { expect, test } from 'vitest';
import { findChanges } from './findChanges.ts';

test('only what differs is a change, also what was emptied or has begun to be there', () => {
  const before: Record<string, unknown> = { title: 'Tea', tags: ['a', 'b'], start: new Date(0), end: null, seats: 4 };
  expect(findChanges(before, { ...before, tags: ['a', 'b'], start: new Date(0) })).toEqual({});
  expect(
    findChanges(before, { title: '', tags: ['b', 'a'], start: new Date(1), end: null, seats: null, place: 'Hall' }),
  ).toEqual({ title: '', tags: ['b', 'a'], start: new Date(1), seats: null, place: 'Hall' });
});
