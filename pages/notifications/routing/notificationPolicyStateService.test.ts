import { afterEach, expect, test, vi } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createHeardPlacesClient, type HeardPlacesClient } from './heardPlaces.ts';
import { createNotificationPolicy } from './notificationPolicyStateService.ts';

const world = openSmallWorld();
const stops: (() => void)[] = [];
afterEach(() => {
  for (const stop of stops.splice(0)) stop();
});

/** Ben at one of his computers. */
function sit(storage = createDeviceStorage()) {
  const client = createHeardPlacesClient({ getClient: () => world.ben });
  let tell = () => {};
  const early: HeardPlacesClient = {
    ...client,
    follow(userId, listener) {
      tell = listener;
      return client.follow(userId, listener);
    },
    /** The news of a change can be there before its answer. */
    async choose(...choice) {
      const answer = await client.choose(...choice);
      tell();
      return answer;
    },
  };
  const policy = createNotificationPolicy({ userId: smallPeople.ben.id, client: early, storage });
  const leave = policy.start();
  stops.push(leave);
  return { ...policy, leave };
}

test('what somebody chose at one computer holds at the other, also what was chosen without a connection', async () => {
  const desk = createDeviceStorage();
  // As it was stored while each computer kept this to itself.
  desk.writeJson(`zuvan:notification-policy:v1:${smallPeople.ben.id}`, { mutedCommunityIds: [small.community] });
  const [atDesk, onTrain] = [sit(desk), sit()];
  await vi.waitFor(() => expect(onTrain.getSnapshot().mutedCommunityIds).toEqual([small.community]));

  const mend = world.trouble.refuse('rpc/choose_notifications', 503);
  const refused = world.countRequests('rpc/choose_notifications');
  atDesk.setCommunityMuted(small.community, false);
  atDesk.setLevel(small.general, 'all');
  await vi.waitFor(() => expect(world.countRequests('rpc/choose_notifications')).toBeGreaterThan(refused + 1));
  atDesk.leave();
  mend();
  const later = sit(desk);
  const chosen = { mutedCommunityIds: [], levels: { [small.general]: 'all' } };
  expect(later.getSnapshot()).toMatchObject(chosen);
  await vi.waitFor(() => expect(onTrain.getSnapshot()).toMatchObject(chosen));
  onTrain.setLevel(small.general, 'mentions');
  await vi.waitFor(() => expect(later.getSnapshot().levels).toEqual({ [small.general]: 'mentions' }));
});
