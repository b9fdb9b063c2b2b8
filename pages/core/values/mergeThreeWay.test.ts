import { expect, test } from 'vitest';
import { mergeThreeWay } from './mergeThreeWay.ts';

const [a, b, c] = ['a', 'b', 'c'].map(id => ({ id, name: id })) as [Item, Item, Item];
interface Item {
  readonly id: string;
  readonly name: string;
}

test.each<[string, unknown, unknown, unknown, unknown, unknown, number]>([
  ['only others have changed it', 1, 1, 2, 2, 2, 0],
  ['only the person has changed it', 1, 2, 1, 2, 2, 0],
  [
    'the person is about to write a number',
    { x: null },
    { x: Number.NaN },
    { x: null },
    { x: Number.NaN },
    { x: Number.NaN },
    0,
  ],
  ['both have changed it alike', 1, 2, 2, 2, 2, 0],
  ['both have changed it', 1, 2, 3, 3, 2, 1],
  ['each has changed another part', { x: 1, y: 1 }, { x: 2, y: 1 }, { x: 1, y: 2 }, { x: 2, y: 2 }, { x: 2, y: 2 }, 0],
  [
    'the same stands in another order',
    { x: 1, y: 1 },
    { y: 1, x: 1 },
    { x: 1, y: 2 },
    { x: 1, y: 2 },
    { x: 1, y: 2 },
    0,
  ],
  ['both have added something', [a], [a, b], [a, c], [a, c, b], [a, c, b], 0],
  ['one has taken away what the other left', [a, b], [a], [a, b], [a], [a], 0],
  ['one has taken away what the other changed', [a], [], [{ ...a, name: 'z' }], [{ ...a, name: 'z' }], [], 1],
  ['others have put it in order', [a, b], [a, b, c], [b, a], [b, a, c], [b, a, c], 0],
  ['nobody can tell the entries apart', ['x'], ['x', 'y'], ['x', 'z'], ['x', 'z'], ['x', 'y'], 1],
])('brings together two versions where %s', (_, base, own, current, theirs, mine, conflicts) => {
  expect(mergeThreeWay(base, own, current, false)).toMatchObject({ merged: theirs, conflicts: { length: conflicts } });
  expect(mergeThreeWay(base, own, current, true)).toMatchObject({ merged: mine, conflicts: { length: conflicts } });
});
