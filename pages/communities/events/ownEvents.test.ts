import { afterAll, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { community_events } from '#local/backend/modules/communities/events.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { ownEvents } from './ownEvents.ts';

const world = openSmallWorld({ signedIn: 'ben', agreed: true });
vi.stubGlobal('document', new EventTarget());
afterAll(() => vi.unstubAllGlobals());

test('people know what comes in their communities, and where else they go', async () => {
  const plan = (title: string, hours: number, changes = {}) =>
    world.db(community_events).insert({
      title,
      starts_at: new Date(Date.now() + hours * 3_600_000).toISOString(),
      created_by: smallPeople.ada.id,
      visibility: 'public',
      ...changes,
    });
  plan('At home', 2, { community_id: small.community });
  plan('Somewhere', 3);
  const { id: target_event_id } = plan('Elsewhere', 1);
  await call(world.ben, 'set_community_event_rsvp', { target_event_id, next_status: 'going' });

  const joined = sampleCommunity({ id: small.community, currentUserMembershipUserId: smallPeople.ben.id });
  const communities = { ...createStore([joined]), listStatus: createStore('ready') };
  const provides = [standIn(communityStore, communities)];
  const features = [{ name: 'events', keeps: [ownEvents], provides }];
  const shell = createShell({ userId: smallPeople.ben.id, features, report: vi.fn() });
  const titles = () =>
    shell
      .use(ownEvents)
      .getSnapshot()
      .map(({ title }) => title);
  shell.start();
  await expect.poll(titles).toEqual(['Elsewhere', 'At home']);
  await shell.stop();
});
