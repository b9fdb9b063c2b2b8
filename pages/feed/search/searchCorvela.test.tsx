import { expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { messages } from '../../../local/backend/modules/chat/messages.ts';
import { admit } from '../../../local/backend/modules/communities/founding.ts';
import { profiles } from '../../../local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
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
