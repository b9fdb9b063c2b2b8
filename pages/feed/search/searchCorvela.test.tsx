import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { admit } from '#local/backend/modules/communities/founding.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { searchCorvela } from './searchCorvela.tsx';

const world = openSmallWorld({ signedIn: 'ben' });

test('what was said about Anna is found, however many members are called Anna, and a sticker by no code', async () => {
  for (let number = 0; number < 50; number += 1) {
    const id = crypto.randomUUID();
    world.db(profiles).insert({ id, username: `anna${number}`, display_name: `Anna ${number}` });
    admit(world.db, small.community, id);
  }
  const place = { community_id: small.community, channel_id: small.general, author_id: smallPeople.ada.id };
  world.db(messages).insert({ ...place, body: 'Anna brings the cake' });
  const { shell } = renderInShell(null);
  const found = dataOf(await searchCorvela('anna', new AbortController().signal, shell));
  expect(found.map(({ label }) => label)).toEqual(['Anna brings the cake']);
  world.db(messages).insert({ ...place, body: '[sticker:ship-it]' });
  const drawn = dataOf(await searchCorvela('ship', new AbortController().signal, shell));
  expect(drawn.map(({ label }) => label)).toEqual(['Sticker']);
});

test('what was written beside a voice room is not found, as nobody could open it there', async () => {
  const community_id = small.community;
  const found = { type: 'text', body: 'The wrench is on the shelf' } as const;
  const places = [found, { type: 'voice', body: 'The wrench is mine' } as const].map(({ type, body }) => {
    const { id } = world.db(channels).insert({ community_id, name: type, position: 1, type });
    world.db(messages).insert({ community_id, channel_id: id, author_id: smallPeople.ada.id, body });
    return sampleChannel(id, { type });
  });
  const { shell } = renderInShell(null);
  const categories = [{ id: 'talk', name: 'Talk', position: 0, channels: places }];
  act(() => shell.use(communityStore).addCommunity(sampleCommunity({ id: community_id, categories })));
  const answer = dataOf(await searchCorvela('wrench', new AbortController().signal, shell));
  expect(answer.map(({ label }) => label)).toEqual([found.body]);
});
