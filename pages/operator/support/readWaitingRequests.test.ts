import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { support_requests } from '#local/backend/modules/support/requests.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { readWaitingRequests } from './readWaitingRequests.ts';
import { createRootSupportService } from './rootSupportService.ts';

const world = openSmallWorld();

test('the most pressing request comes first, and then whoever has waited longest', async () => {
  const begin = { user_id: smallPeople.ben.id, message: 'Help' };
  for (const day of [1, 2, 3, 4, 5, 6]) {
    world.db(support_requests).insert({
      ...begin,
      subject: `Day ${day}`,
      created_at: `2026-03-0${day}T09:00:00.000Z`,
      priority: day === 6 ? 'urgent' : 'normal',
      status: day === 1 ? 'closed' : 'open',
    });
  }
  const { count, first } = dataOf(await readWaitingRequests(createRootSupportService(sampleBackend(world.dora)))).data;
  expect([count, ...first.map(({ title }) => title)]).toEqual([5, 'Day 6', 'Day 2', 'Day 3', 'Day 4', 'Day 5']);
});
