import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { startSmallWorld } from '../../../local/backend/world/startSmallWorld.ts';
import { createOwnProfileStore } from './ownProfileStore.ts';

test('knows the person who has signed in, and forgets them afterwards', async () => {
  const world = await startSmallWorld();
  try {
    const profile = createOwnProfileStore(sampleBackend(world.ada));
    const leave = profile.follow(smallPeople.ada.id);
    await vi.waitFor(() => expect(profile.getSnapshot()).toMatchObject({ displayName: 'Ada' }));
    leave();
    const leaveAtOnce = profile.follow(smallPeople.ben.id);
    leaveAtOnce();
    await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
    expect(profile.getSnapshot()).toBeNull();
  } finally {
    await world.stop();
  }
});
