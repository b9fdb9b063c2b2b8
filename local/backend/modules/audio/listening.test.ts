import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { radio_sessions } from './audio.ts';

const world = openSmallWorld();

test('only members join the audience of a broadcast, and none once it is over', async () => {
  const { id } = world.db(radio_sessions).insert({
    ...{ community_id: small.community, host_user_id: smallPeople.ada.id, title: 'Night shift', status: 'live' },
    starts_at: new Date().toISOString(),
  });
  const ask = (who: 'ben' | 'cem', what: 'join' | 'heartbeat') =>
    call(world[who], `${what}_current_user_radio_listener`, { target_session_id: id });
  expect(await ask('cem', 'join')).toBe('RADIO_SESSION_NOT_FOUND');
  expect(await ask('ben', 'heartbeat')).toBe(false);
  expect(await ask('ben', 'join')).toBe(true);
  expect(await ask('ben', 'heartbeat')).toBe(true);
  world.db(radio_sessions).update({ id }, { status: 'ended' });
  expect(await ask('ben', 'heartbeat')).toBe(false);
  expect(await ask('ben', 'join')).toBe('RADIO_SESSION_NOT_LIVE');
});

test('a station without a studio sends without an end', async () => {
  const listening = new AbortController();
  const answer = await fetch(`${world.address}/functions/v1/station-sound`, { signal: listening.signal });
  const reader = answer.body!.getReader();
  const { value } = await reader.read();
  expect(Buffer.from(value!).toString('latin1', 0, 16)).toMatch(/^RIFF.{4}WAVEfmt $/s);
  expect((await reader.read()).done).toBe(false);
  listening.abort();
});
