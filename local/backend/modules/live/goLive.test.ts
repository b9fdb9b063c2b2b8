import { expect, test, vi } from 'vitest';
import type { Services } from '../../core/module.ts';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { channels, community_members } from '../communities/communities.ts';
import { publisher_live_bans } from '../creator/publisherProgram.ts';
import { notifications } from '../notifications/notifications.ts';
import { stopForbidden } from './goLive.ts';
import { announceStream } from './liveNotices.ts';
import { publisher_badges, publisher_profiles } from './publishers.ts';
import { publisher_stream_schedule_reminders, publisher_stream_schedules, remindOfStreams } from './schedules.ts';
import { community_live_screen_sessions, stopShare } from './shares.ts';

const world = openSmallWorld({ each: true });
const { ben } = smallPeople;

/** Ben begins what he has planned for another day. Nobody sees anything of it yet. */
async function begin() {
  const { db } = world;
  db(publisher_profiles).upsert({ user_id: ben.id, display_publisher_name: 'Ben' });
  db(publisher_badges).upsert({ user_id: ben.id, badge_type: 'creator' });
  const { id } = db(channels).insert({ community_id: small.community, name: 'stage', type: 'voice', position: 9 });
  const scheduled_start_at = new Date(Date.now() + 90_000_000).toISOString();
  const plan = db(publisher_stream_schedules).insert({ owner_user_id: ben.id, title: 'Kettles', scheduled_start_at });
  const [started] = [
    await call(world.ben, 'start_community_live_screen_broadcast_v3', {
      target_community_id: small.community,
      target_channel_id: id,
      target_client_request_id: crypto.randomUUID(),
      target_title: 'Kettles',
      target_description: '',
      target_category: 'other',
      target_application_name: '',
      target_language_code: '',
      target_visibility_mode: 'channel_members',
      target_destination: 'community',
      target_schedule_event_id: plan.id,
    }),
  ].flat() as { id: string }[];
  return { target: { target_session_id: started!.id }, plan };
}

async function goLive() {
  const begun = await begin();
  await call(world.ben, 'confirm_community_live_screen_broadcast', begun.target);
  return begun;
}

test('a start that came to nothing is nobody’s latest stream, and keeps no follower from hearing of the next', async () => {
  await call(world.ada, 'follow_user', { target_user_id: ben.id });
  const { target } = await begin();
  await call(world.ben, 'abort_community_live_screen_broadcast', target);
  expect(await call(world.ben, 'read_my_creator_studio_overview_v1', {})).toMatchObject({ latestSummary: null });
  await goLive();
  expect(world.db(notifications).where({ notification_type: 'followed_user_live' })).toHaveLength(1);
});

test('a stream that was planned begins with it, whenever that is, and isn’t to come again after another one', async () => {
  const { target, plan } = await goLive();
  const { db } = world;
  const begun = { status: 'live', live_session_id: target.target_session_id };
  expect(db(publisher_stream_schedules).get(plan.id)).toMatchObject(begun);
  const soon = new Date(Date.now() + 45 * 60_000).toISOString();
  db(publisher_stream_schedules).update({ id: plan.id }, { scheduled_start_at: soon });
  const { id: _, ...shown } = db(community_live_screen_sessions).need(target.target_session_id);
  const ended = { status: 'ended', ended_at: new Date().toISOString() } as const;
  db(community_live_screen_sessions).update({ id: target.target_session_id }, ended);
  announceStream(db, db(community_live_screen_sessions).insert({ ...shown, ...ended, schedule_event_id: null }));
  remindOfStreams.run({ db } as unknown as Services);
  expect(db(publisher_stream_schedules).get(plan.id)).toMatchObject(begun);
});

test('who waits for a planned stream hears of its begin, and not of what its creator shows before it', async () => {
  const { target, plan } = await goLive();
  const { db } = world;
  const id = target.target_session_id;
  const reminder = { schedule_id: plan.id, user_id: smallPeople.ada.id };
  const look = () => remindOfStreams.run({ db } as unknown as Services);
  db(community_live_screen_sessions).update({ id }, { schedule_event_id: null });
  db(publisher_stream_schedule_reminders).insert({
    ...reminder,
    enabled: true,
    minutes_before: 30,
    delivery_status: 'pending',
  });
  look();
  expect(db(publisher_stream_schedule_reminders).where(reminder)).toMatchObject([{ delivery_status: 'pending' }]);
  db(community_live_screen_sessions).update({ id }, { schedule_event_id: plan.id });
  look();
  expect(db(notifications).where({ notification_type: 'event_reminder' })).toMatchObject([
    { preview: 'This stream has begun.' },
  ]);
});

test.each([
  ['is banned from going live', 'ban', 'Kettles on fire'],
  ['is no longer approved', 'right', null],
  ['has left the community', 'place', null],
])('whoever %s is live no longer, and alone reads why', async (_, reason, note) => {
  const { target } = await goLive();
  const { db } = world;
  if (reason === 'ban') db(publisher_live_bans).insert({ user_id: ben.id, reason: note });
  if (reason === 'right') db(publisher_badges).update({ user_id: ben.id }, { status: 'revoked' });
  if (reason === 'place') db(community_members).delete({ user_id: ben.id });
  const read = () => call(world.ben, 'authorize_creator_studio_access', target);
  await vi.waitFor(async () => expect(await read()).toMatchObject([{ status: 'terminated' }]), 5_000);
  expect(await read()).toMatchObject([{ stop_reason: reason, stop_note: note }]);
  expect(await call(world.ada, 'authorize_creator_studio_access', target)).toMatchObject([{ stop_reason: null }]);
});

test('whoever stays in the room of a stopped stream is taken out of it once', async () => {
  const { target } = await goLive();
  const { db } = world;
  const id = target.target_session_id;
  stopShare(db, db(community_live_screen_sessions).need(id), { reason: 'moderator' });
  const removeGuest = vi.fn();
  const look = () => stopForbidden.run({ db, mediaServer: { removeGuest } } as unknown as Services);
  look();
  expect(removeGuest).not.toHaveBeenCalled();
  db(community_live_screen_sessions).update({ id }, { ended_at: new Date(Date.now() - 11_000).toISOString() });
  for (const _ of [1, 2]) look();
  expect(removeGuest.mock.calls).toEqual([[`live-broadcast:${id}`, ben.id]]);
});
