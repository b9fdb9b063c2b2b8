import { expect, test } from 'vitest';
import { hasSamePictures } from './hasSamePictures.ts';

test.each([
  ['the same in another order', ['b', 'a'], true],
  ['one fewer', ['a'], false],
  ['one more', ['a', 'b', 'c'], false],
  ['another one', ['a', 'c'], false],
])('a decision about two pictures that rests on %s', (_, reviewed, isSame) => {
  const content = { media: [{ id: 'a' }, { id: 'b' }] };
  const context = { media: reviewed.map(mediaId => ({ mediaId })) };
  expect(hasSamePictures(content as never, context as never)).toBe(isSame);
});
