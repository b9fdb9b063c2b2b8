import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { startSmallWorld } from '../../../local/backend/world/startSmallWorld.ts';
import { createPastMembers } from './pastMembers.ts';

test('whoever has left a place keeps their name; only a lost account has none; a failure says nothing', async () => {
  const world = await startSmallWorld();
  try {
    const past = createPastMembers(sampleBackend(world.ada));
    const nobody = crypto.randomUUID();
    const mend = world.trouble.refuse('profiles', 500);
    await past.look([smallPeople.cem.id, nobody]);
    expect(past.getSnapshot().size).toBe(0);
    mend();
    await past.look([smallPeople.cem.id, nobody]);
    expect(past.getSnapshot().get(smallPeople.cem.id)).toMatchObject({ displayName: 'Cem', status: 'offline' });
    expect(past.getSnapshot().get(nobody)).toBeNull();
  } finally {
    await world.stop();
  }
});
