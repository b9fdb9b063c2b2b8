import { AuthRetryableFetchError, type SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { isUnanswered } from './messageSendError.ts';
import { storeMessage } from './storing/storeMessage.ts';

test('what is written while nobody renews the session waits, and its writer isn’t told to sign in', async () => {
  const error = new AuthRetryableFetchError('Service unavailable', 503);
  const client = {
    auth: { getSession: async () => ({ data: { session: null }, error }) },
  } as unknown as SupabaseClient;
  const answer = await storeMessage(client, { communityId: 'sky', channelId: 'stars', body: 'Hello' });
  expect(!answer.ok && isUnanswered(answer.error)).toBe(true);
});
