import { expect, test } from 'vitest';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { safety_reports } from '#local/backend/modules/communities/reports.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createCommunityHealthService } from './communityHealthService.ts';

const world = openSmallWorld();
const read = (who: 'ada' | 'ben') =>
  createCommunityHealthService({ getClient: () => world[who] }).read(small.community);

test('those who manage a community learn how it is doing, as soon as enough is said there', async () => {
  expect(await read('ada')).toEqual({ ok: true, data: 'INSUFFICIENT_DATA' });
  for (let number = 0; number < 10; number++)
    world.db(messages).insert({
      community_id: small.community,
      channel_id: small.general,
      author_id: smallPeople.ben.id,
      body: 'Hello',
    });
  expect(await read('ada')).toEqual({ ok: true, data: 'HEALTHY' });
  world.db(safety_reports).insert({
    community_id: small.community,
    reporter_id: smallPeople.ben.id,
    target_type: 'user',
    target_id: smallPeople.dora.id,
    reason: 'spam',
    description: '',
  });
  expect(await read('ada')).toEqual({ ok: true, data: 'WATCH' });
  expect(await read('ben')).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
});
