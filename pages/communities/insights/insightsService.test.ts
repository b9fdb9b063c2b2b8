import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { messages } from '../../../local/backend/modules/chat/messages.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { createInsightsService } from './insightsService.ts';

const world = openSmallWorld();

test('figures count what was said in the time asked for, and only for those who manage the community', async () => {
  const read = (who: 'ada' | 'dora', days?: number) =>
    createInsightsService({ getClient: () => world[who] }).read(small.community, days);
  const say = (channel_id: string, author_id: string, daysAgo: number) => {
    const created_at = new Date(Date.now() - daysAgo * 86_400_000).toISOString();
    world.db(messages).insert({ community_id: small.community, channel_id, author_id, body: 'Hello', created_at });
  };
  say(small.general, smallPeople.ben.id, 1);
  say(small.general, smallPeople.ben.id, 20);
  say(small.news, smallPeople.ada.id, 20);
  say(small.general, smallPeople.dora.id, 40);
  expect(await read('ada')).toMatchObject({
    data: {
      windowDays: 30,
      memberCount: 3,
      activeMembers: 2,
      messagesTotal: 3,
      activeChannels: 2,
      messagesByChannel: [
        { name: 'general', count: 2 },
        { name: 'news', count: 1 },
      ],
    },
  });
  expect(await read('ada', 7.4)).toMatchObject({ data: { windowDays: 7, messagesTotal: 1 } });
  expect(await read('ada', 0)).toMatchObject({ data: { windowDays: 1 } });
  expect(await read('ada', 500)).toMatchObject({ data: { windowDays: 90, messagesTotal: 4 } });
  expect(await read('dora')).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
});

test('a community in which nobody has written has figures, too', async () => {
  const row = { member_count: 1, messages_total: 0, messages_by_channel: null };
  const client = { rpc: async () => ({ data: row, error: null }) } as unknown as SupabaseClient;
  const answer = await createInsightsService({ getClient: () => client }).read('any');
  expect(answer).toMatchObject({ data: { memberCount: 1, messagesByChannel: [] } });
});
