import { expect, test } from 'vitest';
import { checkOrder } from './caseRecords.ts';

const noon = '2026-05-01T12:00:00.000002Z';

test.each<[what: string, rows: readonly [id: string, createdAt: string][], counts: boolean]>([
  [
    'newer ones first',
    [
      ['a', noon],
      ['b', '2026-05-01T12:00:00.000001Z'],
    ],
    true,
  ],
  [
    'those of one moment by their ids',
    [
      ['b', noon],
      ['a', noon],
    ],
    true,
  ],
  [
    'one that is there twice',
    [
      ['a', noon],
      ['a', noon],
    ],
    false,
  ],
  [
    'a page from another list',
    [
      ['a', noon],
      ['b', '2026-05-01T12:00:00.000003Z'],
    ],
    false,
  ],
])('%s', (_, rows, counts) => {
  const answer = { ok: true } as const;
  const taken = checkOrder(
    answer,
    rows.map(([id, createdAt]) => ({ id, createdAt })),
    ({ id }) => id,
  );
  expect(taken === answer).toBe(counts);
});
