import sharp from 'sharp';
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createEventCovers } from './eventCovers.ts';

const world = openSmallWorld();

/** Of one colour, so that a few kilobytes hold it. */
async function store(side: number) {
  const picture = sharp({ create: { width: side, height: side, channels: 3, background: 'teal' } }).png();
  const file = new Blob([new Uint8Array(await picture.toBuffer())], { type: 'image/png' });
  return world.ada.storage.from('event-covers').upload(`${smallPeople.ada.id}/${side}.png`, file);
}

test('a cover that was stored past the application stops nobody’s window', async () => {
  expect((await store(7_000)).error).toMatchObject({ statusCode: '413' });
  const { data } = await store(3_000);
  const addresses = await createEventCovers(sampleBackend(world.ben)).addressesOf([data!.path]);
  const shown = await fetch(addresses.get(data!.path)!);
  expect(await sharp(await shown.arrayBuffer()).metadata()).toMatchObject({ width: 1_600, height: 1_600 });
});
