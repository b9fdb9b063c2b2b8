import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { channels } from '../communities/communities.ts';
import { notifications } from '../notifications/notifications.ts';
import { roomOfChannel } from '../voice/voiceChannels.ts';

const world = openSmallWorld();

test('whoever follows somebody hears once that they are live, if they may watch', async () => {
  const stage = { community_id: small.community, name: 'stage', type: 'voice', position: 9 } as const;
  const channel = world.db(channels).insert(stage);
  for (const follower of [world.ben, world.cem]) {
    await follower.rpc('follow_user', { target_user_id: smallPeople.ada.id });
  }
  const stream = {
    target_community_id: small.community,
    target_channel_id: channel.id,
    target_title: 'Kettles',
    target_livekit_room_name: roomOfChannel(channel),
    target_category: 'other',
    target_application_name: '',
    target_participant_count: 1,
  };
  const { data } = await world.ada.rpc('upsert_community_live_screen_session', stream);
  await world.ada.rpc('end_community_live_screen_session', { target_session_id: data.id, target_status: 'ended' });
  await world.ada.rpc('upsert_community_live_screen_session', stream);
  expect(world.db(notifications).where({ notification_type: 'followed_user_live' })).toMatchObject([
    { recipient_id: smallPeople.ben.id, deep_link: `zuvan://live-now/${data.id}` },
  ]);
});
