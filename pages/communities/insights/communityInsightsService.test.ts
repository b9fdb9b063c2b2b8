import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createCommunityInsightsService } from './communityInsightsService.ts';

const world = openSmallWorld();

test('figures count what was said in the time asked for, and only for those who manage the community', async () => {
  const read = (who: 'ada' | 'dora', days?: number) =>
    createCommunityInsightsService({ getClient: () => world[who] }).getSnapshot(small.community, days);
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

const readFrom = (data: unknown) => {
  const client = { rpc: async () => ({ data, error: null }) } as unknown as SupabaseClient;
  return createCommunityInsightsService({ getClient: () => client }).getSnapshot('any');
};

test('a community in which nobody has written has figures, too', async () => {
  const row = { member_count: 1, messages_total: 0, messages_by_channel: null };
  expect(await readFrom(row)).toMatchObject({ data: { memberCount: 1, messagesByChannel: [] } });
});

test('figures may come in a list, and what a backend leaves out counts as nothing', async () => {
  const messages_by_channel = [
    { channel_id: 'quiet', channel_name: 'quiet', message_count: 2 },
    { channel_id: 'busy', channel_name: 'busy', message_count: '12' },
    { channel_id: 'unknown', channel_name: 'unknown' },
  ];
  expect(await readFrom([{ member_count: '3', messages_by_channel }])).toMatchObject({
    data: {
      generatedAt: expect.any(String),
      windowDays: 30,
      memberCount: 3,
      voiceSessions: 0,
      messagesByChannel: [
        { id: 'busy', count: 12 },
        { id: 'quiet', count: 2 },
      ],
    },
  });
  expect(await readFrom([])).toMatchObject({ error: { code: 'INSIGHTS_INVALID' } });
});
