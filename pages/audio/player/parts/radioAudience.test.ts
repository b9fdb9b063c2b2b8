import { afterEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { radio_listeners } from '#local/backend/modules/audio/listening.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createRadioAudience } from './radioAudience.ts';

const world = openSmallWorld();

afterEach(() => void vi.useRealTimers());

test('whoever was away for a while counts again, unless the hosts have taken them out', async () => {
  const { id: radio_session_id } = world.db(radio_sessions).insert({
    community_id: small.community,
    host_user_id: smallPeople.ada.id,
    title: 'Night shift',
    status: 'live',
    starts_at: new Date().toISOString(),
  });
  const place = { radio_session_id, user_id: smallPeople.ben.id };
  const listener = () => world.db(radio_listeners).find(place);
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const onOut = vi.fn();
  const joined = await createRadioAudience(sampleBackend(world.ben)).join(radio_session_id, onOut);
  const long = new Date(Date.now() - 600_000).toISOString();
  world.db(radio_listeners).update(place, { left_at: long });
  const mend = world.trouble.refuse('rpc/join_current_user_radio_listener', 429);
  const asked = world.countRequests('rpc/join_current_user_radio_listener');
  vi.advanceTimersByTime(20_000);
  await vi.waitFor(() => expect(world.countRequests('rpc/join_current_user_radio_listener')).toBeGreaterThan(asked));
  mend();
  vi.advanceTimersByTime(20_000);
  await vi.waitFor(() => expect(listener()?.left_at).toBeNull());
  expect(onOut).not.toHaveBeenCalled();
  world.db(radio_listeners).update(place, { left_at: long, removed_by: smallPeople.ada.id });
  vi.advanceTimersByTime(20_000);
  await vi.waitFor(() => expect(onOut).toHaveBeenCalledWith('removed'));
  if (joined.ok) joined.data();
});
