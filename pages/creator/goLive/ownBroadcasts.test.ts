import { expect, test } from 'vitest';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { publisher_badges, publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createOwnBroadcasts } from './ownBroadcasts.ts';
import { createOwnLiveSessionService } from './ownLiveSessionService.ts';

const world = openSmallWorld();
const user_id = smallPeople.ada.id;

test('whoever loses the answer to “Go live” and chooses another room goes live there at once', async () => {
  world.db(publisher_profiles).insert({ user_id, display_publisher_name: 'Ada' });
  world.db(publisher_badges).insert({ user_id, badge_type: 'creator' });
  const [stage, hall] = ['stage', 'hall'].map(name =>
    world.db(channels).insert({ community_id: small.community, name, type: 'voice', position: 9 }),
  );
  const service = createOwnLiveSessionService({ getClient: () => world.ada });
  let isLost = true;
  const own = createOwnBroadcasts({
    ...service,
    async startBroadcast(request) {
      const answer = await service.startBroadcast(request);
      return isLost ? { ok: false, error: { code: 'NETWORK' } } : answer;
    },
  });
  const wanted = { communityId: small.community, title: 'Kettles' };
  expect((await own.startBroadcast({ ...wanted, channelId: stage!.id })).ok).toBe(false);
  isLost = false;
  const begun = await own.startBroadcast({ ...wanted, channelId: hall!.id });
  expect(begun).toMatchObject({ ok: true, data: { channelId: hall!.id } });
  expect(world.db(sessions).where({ broadcaster_user_id: user_id })).toMatchObject([
    { channel_id: stage!.id, status: 'ended' },
    { channel_id: hall!.id, status: 'starting' },
  ]);
});
