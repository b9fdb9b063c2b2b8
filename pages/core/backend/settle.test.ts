import { expect, test } from 'vitest';
import { failure } from '../values/serviceResult.ts';
import { settle } from './settle.ts';

const made = { ok: true, data: 'made' } as const;
const found = { ok: true, data: 'found' } as const;
const lost = failure('NETWORK');
const refused = failure('CONFLICT');

test.each([
  ['an answer that came', made, 'found', made],
  ['a refusal, though there is something like it', refused, 'found', refused],
  ['a lost answer to what is there', lost, 'found', found],
  ['a lost answer to what is not there', lost, undefined, lost],
])('%s', async (_, answer, there, outcome) => {
  expect(await settle<string>(answer, async () => there)).toEqual(outcome);
});
