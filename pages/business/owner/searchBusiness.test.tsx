import { expect, test, vi } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { createShell } from '#shell/start/createShell.ts';
import { searchBusiness } from './searchBusiness.tsx';

test.each([
  ['sell', ['Business']],
  ['my products', []],
  ['products', ['Business']],
  ['busi', ['Business']],
  ['sin', []],
])('a search for “%s” leads to %o', async (words, labels) => {
  const shell = createShell({ userId: 'ada', features: [], report: vi.fn() });
  const found = dataOf(await searchBusiness(words, new AbortController().signal, shell));
  expect(found.map(({ label }) => label)).toEqual(labels);
});
