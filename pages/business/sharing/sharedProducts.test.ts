import { expect, test, vi } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { createSharedProducts } from './sharedProducts.ts';
import type { ProductMessageReference } from './shareRecords.ts';

test('messages that appear together are asked about together, as many at once as the backend takes', async () => {
  const lamp = {} as ProductMessageReference;
  let time = 0;
  const getReferences = vi.fn(async () => ({ ok: true, data: { data: new Map([['m7', lamp]]), until: 30 } }) as const);
  const { find, read } = createSharedProducts({ getReferences }, () => time);
  const ids = Array.from({ length: 60 }, (_, number) => `m${number}`);
  const answers = await Promise.all(ids.map(id => read('channel', id)));
  expect(getReferences.mock.calls).toEqual([
    ['channel', ids.slice(0, 50)],
    ['channel', ids.slice(50)],
  ]);
  expect(answers.flatMap(answer => dataOf(answer)?.data ?? [])).toEqual([lamp]);
  time = 30;
  // What was shared has to be read again by now. A message that shares nothing never will.
  expect([find('m7'), find('m8')]).toEqual([undefined, null]);
});
