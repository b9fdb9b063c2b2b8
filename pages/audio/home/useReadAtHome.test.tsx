import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { audio_feed_read_states } from '#local/backend/modules/audio/audio.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { useReadAtHome } from './useReadAtHome.ts';

const world = openSmallWorld({ signedIn: 'ben', each: true });

test('what somebody opens is read at home, and only for them', async () => {
  const item_id = crypto.randomUUID();
  renderHook(() => useReadAtHome(item_id));
  await expect
    .poll(() => world.db(audio_feed_read_states).where({ item_id }))
    .toMatchObject([{ user_id: smallPeople.ben.id, item_type: 'radio_session' }]);
});
