import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPastMembers } from './pastMembers.ts';

const world = openSmallWorld();

test('whoever has left a place keeps their name; only a lost account has none; a failure says nothing', async () => {
  const past = createPastMembers(sampleBackend(world.ada));
  const nobody = crypto.randomUUID();
  const mend = world.trouble.refuse('profiles', 500);
  await past.look([smallPeople.cem.id, nobody]);
  expect(past.getSnapshot().size).toBe(0);
  mend();
  await past.look([smallPeople.cem.id, nobody]);
  expect(past.getSnapshot().get(smallPeople.cem.id)).toMatchObject({ displayName: 'Cem', status: 'offline' });
  expect(past.getSnapshot().get(nobody)).toBeNull();
});
