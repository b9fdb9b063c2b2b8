import type { Database } from '../../core/database.ts';
import { type Ctx, every, rpc } from '../../core/module.ts';
import { currentTime, fail, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { type Channel, channels, communities, communitiesOf, isMember, may } from '../communities/communities.ts';
import { banOf } from '../creator/publisherProgram.ts';
import { findBarrier, findBehind } from '../voice/voiceChannels.ts';
import { announceStream } from './liveNotices.ts';
import { publisher_badges, publisher_profiles } from './publishers.ts';
import { publisher_stream_schedules } from './schedules.ts';
import {
  changeShare,
  community_live_screen_sessions,
  endShare,
  isInOwnRoom,
  isOver,
  type LiveShare,
  listActive,
  requireOwnShare,
  shareCategory,
  stopped_broadcasts,
  stopShare,
} from './shares.ts';

const longestTitle = 160;
const longestDescription = 2000;

/** Those whom the service has approved, as long as their badge holds. */
function rightsOf(db: Database, user_id: string) {
  const profile = db(publisher_profiles).find({ user_id, status: 'active' });
  const isBanned = banOf(db, user_id) !== undefined;
  const allowed = profile !== undefined && !isBanned && db(publisher_badges).has({ user_id, status: 'active' });
  return { allowed, categoryAllowed: allowed && profile.has_plus };
}

export const get_live_broadcast_destinations = rpc({}, ({ db, me }) => rightsOf(db, me));

function maySendFrom(db: Database, channel: Channel, user: string): boolean {
  const place = { community_id: channel.community_id, channel };
  return !findBarrier(db, channel, user) && !findBehind(db, channel) && may(db, user, 'speakInVoice', place);
}

const isOpenToAll = (db: Database, { community_id, is_private }: Channel): boolean =>
  !is_private && db(communities).get(community_id)?.visibility === 'public';

/** The voice channels whose people somebody can broadcast to. */
export const list_go_live_broadcast_targets_v2 = rpc({}, ({ db, me }: Ctx) => {
  if (!rightsOf(db, me).allowed) return [];
  return communitiesOf(db, me).flatMap(community_id => {
    const { name, kind, visibility } = db(communities).need(community_id);
    return db(channels)
      .where({ community_id, type: 'voice' })
      .filter(channel => maySendFrom(db, channel, me))
      .sort((one, other) => one.position - other.position)
      .map(channel => ({
        community_id,
        community_name: name,
        community_kind: kind,
        community_visibility: visibility,
        channel_id: channel.id,
        channel_name: channel.name,
        channel_private: channel.is_private,
        public_discoverable: isOpenToAll(db, channel),
        can_publish_screen: true,
        can_publish_audio: true,
      }));
  });
});

/** It has a room of its own and is seen by nobody until its broadcaster has confirmed that there is something to see. */
export const start_community_live_screen_broadcast_v3 = rpc(
  {
    target_community_id: uuid,
    target_channel_id: uuid,
    target_client_request_id: uuid,
    target_title: text,
    target_description: text,
    target_category: shareCategory,
    target_application_name: text,
    target_language_code: text,
    target_visibility_mode: text,
    target_schedule_event_id: uuid.null,
    target_destination: oneOf('community', 'category'),
  },
  ({ db, me }, given) => {
    const { target_community_id: community_id, target_channel_id, target_client_request_id: client_request_id } = given;
    const { allowed, categoryAllowed } = rightsOf(db, me);
    if (!allowed) fail('PUBLISHER_BROADCAST_NOT_ALLOWED', '42501');
    const is_public = given.target_destination === 'category';
    if (is_public && !categoryAllowed) fail('LIVE_CATEGORY_TIER_REQUIRED', '42501');
    const channel = db(channels).get(target_channel_id);
    if (channel?.community_id !== community_id || channel.type !== 'voice') fail('LIVE_CHANNEL_INVALID', '22023');
    if (!isMember(db, community_id, me) || !maySendFrom(db, channel, me)) fail('LIVE_FORBIDDEN', '42501');
    if (is_public && !isOpenToAll(db, channel)) fail('LIVE_CHANNEL_INVALID', '22023');
    const title = given.target_title.trim();
    const isFitting = given.target_description.length <= longestDescription && title.length <= longestTitle;
    if (!title || !isFitting) fail('VALIDATION_ERROR', '22023');

    const running = listActive(db).find(({ broadcaster_user_id }) => broadcaster_user_id === me);
    if (running?.client_request_id === client_request_id) return running;
    if (running) fail('LIVE_SHARE_CONFLICT', '23505');
    const id = crypto.randomUUID();
    return db(community_live_screen_sessions).insert({
      id,
      community_id,
      channel_id: channel.id,
      livekit_room_name: `live-broadcast:${id}`,
      is_public,
      broadcaster_user_id: me,
      client_request_id,
      status: 'starting',
      was_live: false,
      title,
      participant_count: 1,
      description: given.target_description,
      category: given.target_category,
      application_name: given.target_application_name,
      language_code: given.target_language_code || null,
      visibility_mode: given.target_visibility_mode,
      // A plan that is gone doesn't keep anybody from going live.
      schedule_event_id: findPlan(db, given.target_schedule_event_id, me),
    });
  },
);

function findPlan(db: Database, id: string | null, owner_user_id: string): string | null {
  const plan = id === null ? undefined : db(publisher_stream_schedules).find({ id, owner_user_id });
  return plan?.status === 'scheduled' || plan?.status === 'live' ? plan.id : null;
}

/** Why somebody may not go on with a stream that they have prepared. */
function findObstacle(db: Database, { broadcaster_user_id: user, channel_id }: LiveShare) {
  const ban = banOf(db, user);
  if (ban) return { reason: 'ban', note: ban.reason } as const;
  if (!rightsOf(db, user).allowed) return { reason: 'right' } as const;
  return maySendFrom(db, db(channels).need(channel_id), user) ? undefined : ({ reason: 'place' } as const);
}

/** In milliseconds. Then whoever was to leave their room by themselves is taken out of it. */
const timeToLeave = 10_000;

/** People may lose the right to broadcast while they do. */
export const stopForbidden = every(1_000, ({ db, mediaServer }) => {
  // The demo’s own streams come from nobody’s window.
  for (const share of listActive(db).filter(({ client_request_id }) => client_request_id !== null)) {
    const obstacle = findObstacle(db, share);
    if (obstacle) db.transaction(() => stopShare(db, share, obstacle));
  }
  if (!mediaServer) return;
  for (const { session_id } of db(stopped_broadcasts).where({ has_left: false })) {
    const share = db(community_live_screen_sessions).need(session_id);
    if (Date.now() - Date.parse(share.ended_at!) < timeToLeave) continue;
    if (isInOwnRoom(share)) mediaServer.removeGuest(share.livekit_room_name, share.broadcaster_user_id);
    db(stopped_broadcasts).update({ session_id }, { has_left: true });
  }
});

const target = { target_session_id: uuid };

export const confirm_community_live_screen_broadcast = rpc(target, ({ db, me }, { target_session_id }) => {
  const share = requireOwnShare(db, target_session_id, me);
  if (isOver(share)) fail('LIVE_NOT_FOUND', 'P0002');
  if (share.status !== 'starting') return share;
  const started_at = currentTime();
  const times = { started_at, last_heartbeat_at: started_at, updated_at: started_at };
  const live = changeShare(db, share, { status: 'live', was_live: true, ...times });
  announceStream(db, live);
  return live;
});

export const abort_community_live_screen_broadcast = rpc(target, ({ db, me }, { target_session_id }) =>
  endShare(db, requireOwnShare(db, target_session_id, me)),
);

/** Who has promised to keep to what holds for broadcasts. */
export const publisher_pledges = table({ user_id: uuid.pk.refs('profiles', 'cascade'), accepted_at: time });

export const read_my_publisher_pledge_v1 = rpc({}, ({ db, me }) => ({
  accepted: db(publisher_pledges).has({ user_id: me }),
}));

export const acknowledge_my_publisher_pledge_v1 = rpc({}, ({ db, me }) => {
  db(publisher_pledges).upsert({ user_id: me, accepted_at: currentTime() });
  return { accepted: true };
});
