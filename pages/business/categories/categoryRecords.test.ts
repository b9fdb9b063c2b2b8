import { expect, test } from 'vitest';
import { readReply } from '#core/backend/readReply.ts';
import { arrangement } from './categoryRecords.ts';

const newId = () => crypto.randomUUID();
const [pots, cups, kettle, mug] = [newId(), newId(), newId(), newId()];
const categories = [
  { categoryId: pots, slotNumber: 2, displayRank: 0, label: 'Pots', slug: 'pots', productIds: [kettle] },
  { categoryId: cups, slotNumber: 1, displayRank: 1, label: 'Cups', slug: 'cups', productIds: [mug] },
];
const readWith = (changes: object) =>
  readReply(arrangement, {
    organizationId: newId(),
    sourceDraftVersion: '1',
    sourceDraftDigest: 'a'.repeat(64),
    categories: [categories[0], { ...categories[1], ...changes }],
  });

test.each([
  { categoryId: pots },
  { slotNumber: 2 },
  { slug: 'pots' },
  { displayRank: 0 },
  { productIds: [mug, kettle] },
])('categories that contradict each other in %o are none that somebody could approve', changes => {
  expect(readWith({})).toBeDefined();
  expect(readWith(changes)).toBeUndefined();
});
