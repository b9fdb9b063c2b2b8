import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { wholeNumber } from '#core/values/replyFields.ts';
import { createBusinessCalls } from './businessCalls.ts';

const checkedAt = '2024-01-01T00:00:00.000000Z';
const reply = { schemaVersion: 1, source: 'shop', checkedAt, expiresAt: '2024-01-01T00:00:30.000000Z', data: 5 };

/** Reads a price from a backend that answers this after so many milliseconds, by a clock that nobody has set. */
function readPrice(data: unknown, takes = 0) {
  let time = 1_000;
  const rpc = async () => {
    time += takes;
    return { data, error: null };
  };
  const calls = createBusinessCalls(sampleBackend({ rpc } as unknown as SupabaseClient), () => time);
  return calls.readPublic('read_price', {}, 'shop', wholeNumber());
}

test('what everybody may see counts as long as the backend says, from the question on', async () => {
  expect(dataOf(await readPrice(reply, 200))).toMatchObject({ data: 5, until: 31_000 });
  expect(await readPrice(null)).toEqual({ ok: true, data: null });
});

test.each<[string, string, object, number?]>([
  ['READ_EXPIRED', 'comes when it no longer counts', reply, 30_000],
  ['INVALID_RESPONSE', 'wants to count for too long', { ...reply, expiresAt: '2024-01-01T00:00:30.000001Z' }],
  ['INVALID_RESPONSE', 'never counted', { ...reply, expiresAt: checkedAt }],
  ['INVALID_RESPONSE', 'is about something else', { ...reply, source: 'bank' }],
  ['INVALID_RESPONSE', 'says more than was agreed', { ...reply, currency: 'EUR' }],
  ['INVALID_RESPONSE', 'is wrong inside', { ...reply, data: '5' }],
])('%s for a reply that %s', async (code, _, given, takes) => {
  expect(await readPrice(given, takes)).toMatchObject({ ok: false, error: { code } });
});
