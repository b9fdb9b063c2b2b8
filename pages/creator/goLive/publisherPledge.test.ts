/*
 * Checks that a promise given through one pledge object is found through another with its own
 * empty storage, so the answer has to come from the backend both share.
 */
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPublisherPledge } from './publisherPledge.ts';

const world = openSmallWorld();

test('what somebody has promised once holds on every computer, and without a backend on this one', async () => {
  const { id } = smallPeople.ada;
  const storage = createDeviceStorage();
  const pledge = createPublisherPledge(sampleBackend(world.ada), storage);
  expect(await pledge.isAccepted(id)).toBe(false);
  pledge.remember(id);
  const elsewhere = createPublisherPledge(sampleBackend(world.ada), createDeviceStorage());
  // `remember` doesn't wait for its request, so the answer is polled until it turns true.
  await expect.poll(() => elsewhere.isAccepted(id)).toBe(true);
  // Ada's mark is in this storage; Ben has neither a mark nor a client to ask, which gives false.
  const offline = createPublisherPledge({ getClient: () => null }, storage);
  expect(await offline.isAccepted(id)).toBe(true);
  expect(await offline.isAccepted(smallPeople.ben.id)).toBe(false);
});
