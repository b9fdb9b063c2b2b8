import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { createChannelUnreadService } from './channelUnreadService.ts';

test('a backend that has nothing to count says that all is read', async () => {
  const client = { rpc: async () => ({ data: null, error: null }) } as unknown as SupabaseClient;
  const service = createChannelUnreadService({ getClient: () => client });
  expect(await service.listCommunityUnread('any')).toEqual({ ok: true, data: [] });
});
