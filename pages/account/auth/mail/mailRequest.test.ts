import { AuthRetryableFetchError } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { createMailRequest } from './mailRequest.ts';

test('a request that never arrived names the connection, and keeps nobody waiting for the next one', async () => {
  const request = createMailRequest('Password reset', () => 0);
  const lost = { error: new AuthRetryableFetchError('Failed to fetch', 0) };
  expect((await request(async () => lost))?.error.code).toBe('AUTH_NETWORK_ERROR');
  expect(await request(async () => ({ error: null }))).toBeNull();
  expect((await request(async () => ({ error: null })))?.error.code).toBe('AUTH_RATE_LIMITED');
});
