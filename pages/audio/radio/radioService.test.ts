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

test('a plan whose answer got lost takes what its host has corrected before they try again', async () => {
  const station = foundCommunity(world.db, { kind: 'radio', owner_id: smallPeople.ada.id, name: 'Kettle FM' });
  const id = crypto.randomUUID();
  const plan = (title: string, stream: string) =>
    radioService.startRadioSession(
      id,
      station.id,
      { title, description: '', startsAt: '2030-01-01T14:00:00.000Z', scheduledEndAt: null, programId: null },
      stream,
    );
  const mend = world.trouble.loseReply('radio_sessions');
  expect(await plan('Whistels', 'https://sound.test/on')).toMatchObject({ ok: false });
  mend();
  expect(await plan('Whistles', 'https://sound.test/one')).toMatchObject({ ok: true });
  expect(world.db(radio_sessions).get(id)).toMatchObject({ title: 'Whistles', stream_url: 'https://sound.test/one' });
});
