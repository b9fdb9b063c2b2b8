import { beforeEach, expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { messages } from '../chat/messages.ts';
import { channels, communities } from '../communities/communities.ts';
import { user_blocks } from '../people/relations.ts';

const world = openSmallWorld({ each: true });
const { ada, ben } = smallPeople;

type Who = 'ada' | 'ben' | 'cem' | 'dora';
const find = async (who: Who, query_text: string) => {
  const rows = (await call(world[who], 'search_accessible_entities', { query_text })) as Record<string, string>[];
  return rows.map(({ result_type, label }) => `${result_type}: ${label}`);
};

beforeEach(() => {
  const place = { community_id: small.community, author_id: ben.id };
  const year = { created_at: '2024-03-01T10:00:00.000Z' };
  world.db(messages).insert({ ...place, ...year, channel_id: small.general, body: 'Wer kommt ins CAFÉ, 100%?' });
  world.db(messages).insert({ ...place, channel_id: small.backRoom, body: 'A cafe for the back room' });
  world.db(channels).insert({ community_id: small.community, name: 'Café', position: 3 });
  const hidden = { owner_id: ada.id, name: 'Secret café', visibility: 'secret' } as const;
  world.db(communities).insert(hidden);
});

test.each<[Who, string, string[]]>([
  ['ben', 'cafe', ['channel: Café', 'message: Wer kommt ins CAFÉ, 100%?']],
  ['ben', 'kömmt cafe', ['message: Wer kommt ins CAFÉ, 100%?']],
  ['ada', 'back cafe', ['message: A cafe for the back room']],
  ['cem', 'cafe', []],
  ['ben', '%', []],
])('%s finds by “%s” what is theirs to see', async (who, query, found) => {
  expect(await find(who, query)).toEqual(found);
});

test('what somebody blocked has said is not found, whoever of the two has blocked', async () => {
  world.db(user_blocks).insert({ blocker_id: ben.id, blocked_id: ada.id });
  expect(await find('ada', 'kommt')).toEqual([]);
});
