import { expect, test } from 'vitest';
import { listSaying } from './listSaying.ts';

test.each([
  ['İstanbul’da buluşalım', 'istanbul'],
  ['IŞIKLARI SÖNDÜR', 'ışık'],
  ['On se voit au café', 'cafe'],
  ['Ещё раз', 'еще'],
  ['100 % :)', '% :)'],
])('“%s” is found with “%s”', (body, search) => {
  expect(listSaying([{ body: 'Good morning' }, { body }], search)).toEqual([{ body }]);
});
