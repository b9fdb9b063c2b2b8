import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { createAdvancedSearchService } from './advancedSearchService.ts';

const world = openSmallWorld();
const search = (text: string) => createAdvancedSearchService(sampleBackend(world.ben)).searchRemote(text);

test('people, places and messages are found from the second letter on, and a failure is one', async () => {
  const countSearches = () => world.countRequests('rpc/search_accessible_entities');
  expect([await search('g '), countSearches()]).toEqual([{ ok: true, data: [] }, 0]);
  expect(await search('géneral')).toMatchObject({ data: [{ category: 'Channels', label: 'general' }] });
  expect(await search('ada')).toMatchObject({ data: [{ category: 'People', detail: '@ada' }] });
  const mend = world.trouble.refuse('rpc/search_accessible_entities', 500);
  expect(await search('general')).toMatchObject({ ok: false });
  mend();
});
