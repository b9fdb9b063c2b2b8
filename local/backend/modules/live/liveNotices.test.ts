import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { channels } from '../communities/communities.ts';
import { notifications } from '../notifications/notifications.ts';
import { roomOfChannel } from '../voice/voiceChannels.ts';
import { announceStream } from './liveNotices.ts';
import { community_live_screen_sessions as sessions } from './shares.ts';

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

  // What only members could watch is no reason to keep silent about what everybody can.
  const id = crypto.randomUUID();
  const place = { community_id: small.community, channel_id: channel.id, livekit_room_name: `live-broadcast:${id}` };
  const broadcaster_user_id = smallPeople.ada.id;
  const open = world.db(sessions).insert({ id, ...place, broadcaster_user_id, title: 'Teapots', is_public: true });
  announceStream(world.db, open);
  expect(world.db(notifications).where({ source_event_id: `live-started:${id}` })).toMatchObject([
    { recipient_id: smallPeople.cem.id },
  ]);
});
