import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { liveScreenShareService } from '#live/shares/liveScreenShareService.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { publisher_badges, publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { type BroadcastStartRequest, createOwnLiveSessionService } from './ownLiveSessionService.ts';

const world = openSmallWorld({ each: true });
const ada = () => createOwnLiveSessionService(sampleBackend(world.ada));
const adaId = smallPeople.ada.id;

let stage: string;
beforeEach(() => {
  stage = openChannel('stage');
  world.db(publisher_profiles).insert({ user_id: adaId, display_publisher_name: 'Ada' });
  world.db(publisher_badges).insert({ user_id: adaId, badge_type: 'creator' });
});

function openChannel(name: string, more = {}): string {
  const channel = { community_id: small.community, name, type: 'voice', position: 9, ...more } as const;
  return world.db(channels).insert(channel).id;
}
const request = (more: Partial<BroadcastStartRequest> = {}): BroadcastStartRequest => ({
  communityId: small.community,
  channelId: stage,
  clientRequestId: crypto.randomUUID(),
  title: 'Kettles',
  ...more,
});
const isSeenByBen = async (id: string) => {
  setBackendClientOverride(world.ben);
  return (await liveScreenShareService.getVisibleLiveShareById(id)).ok;
};

test('a broadcast has a room of its own, and nobody learns of it before it is confirmed', async () => {
  const { id, livekitRoomName, status } = dataOf(await ada().startBroadcast(request()));
  expect([livekitRoomName, status]).toEqual([`live-broadcast:${id}`, 'starting']);
  expect(await isSeenByBen(id)).toBe(false);
  expect(await ada().confirmBroadcast(id)).toMatchObject({ data: { status: 'live' } });
  expect(await isSeenByBen(id)).toBe(true);
  expect(await ada().abortBroadcast(id)).toMatchObject({ data: { status: 'ended' } });
  expect(await ada().confirmBroadcast(id)).toMatchObject({ error: { code: 'LIVE_NOT_FOUND' } });
});

test('whoever asks again for the same broadcast gets it, and no second one beside it', async () => {
  const first = request();
  const { id } = dataOf(await ada().startBroadcast(first));
  expect(await ada().startBroadcast(first)).toMatchObject({ data: { id } });
  expect(await ada().startBroadcast(request())).toMatchObject({ error: { code: 'LIVE_SHARE_CONFLICT' } });
});

test('creators read where they can broadcast from, and who may watch there', async () => {
  openChannel('secrets', { is_private: true });
  expect(await ada().getBroadcastDestinations()).toMatchObject({ data: { allowed: true, categoryAllowed: true } });
  expect(dataOf(await ada().listBroadcastTargets())).toMatchObject([
    { channelName: 'stage', channelPrivate: false, publicDiscoverable: true, communityName: 'Small world' },
    { channelName: 'secrets', channelPrivate: true, publicDiscoverable: false },
  ]);
  const ben = createOwnLiveSessionService(sampleBackend(world.ben));
  expect(await ben.getBroadcastDestinations()).toMatchObject({ data: { allowed: false, categoryAllowed: false } });
});

test.each<[code: string, prepare: () => Partial<BroadcastStartRequest>]>([
  [
    'PUBLISHER_BROADCAST_NOT_ALLOWED',
    () => {
      world.db(publisher_badges).update({ user_id: adaId }, { status: 'revoked' });
      return {};
    },
  ],
  [
    'LIVE_CATEGORY_TIER_REQUIRED',
    () => {
      world.db(publisher_profiles).update({ user_id: adaId }, { has_plus: false });
      return { destination: 'category' };
    },
  ],
  [
    'LIVE_CHANNEL_INVALID',
    () => ({ channelId: openChannel('secrets', { is_private: true }), destination: 'category' }),
  ],
  ['LIVE_CHANNEL_INVALID', () => ({ channelId: small.general })],
  ['LIVE_CHANNEL_INVALID', () => ({ title: ' ' })],
])('what can’t be broadcast is refused with %s', async (code, prepare) => {
  expect(await ada().startBroadcast(request(prepare()))).toMatchObject({ error: { code } });
});

test('a refusal is known also where its reason stands beside the message', async () => {
  const error = { code: '42501', message: 'permission denied', details: 'LIVE_CATEGORY_TIER_REQUIRED', hint: null };
  const client = { rpc: async () => ({ data: null, error, status: 403 }) };
  const service = createOwnLiveSessionService({ getClient: () => client as never });
  expect(await service.confirmBroadcast('s')).toMatchObject({ error: { code: 'LIVE_CATEGORY_TIER_REQUIRED' } });
});
