import { expect, test } from 'vitest';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { radioService } from './radioService.ts';

const world = openSmallWorld({ signedIn: 'ada' });

test('a broadcast that went live without an answer is taken for live, and one that didn’t is not', async () => {
  const host_user_id = smallPeople.ada.id;
  const station = foundCommunity(world.db, { kind: 'radio', owner_id: host_user_id, name: 'Kettle FM' });
  const plan = { community_id: station.id, host_user_id, title: 'Whistles', starts_at: new Date().toISOString() };
  const broadcast = world.db(radio_sessions).insert(plan);
  const keepOut = world.trouble.drop('rpc/transition_radio_session');
  expect(await radioService.goLive(broadcast)).toMatchObject({ error: { code: 'NETWORK' } });
  keepOut();
  const mend = world.trouble.loseReply('rpc/transition_radio_session');
  expect(await radioService.goLive(broadcast)).toMatchObject({ ok: true });
  mend();
  expect(world.db(radio_sessions).get(broadcast.id)?.status).toBe('live');
});
