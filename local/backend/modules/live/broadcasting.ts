import { rpc } from '../../core/module.ts';
import { currentTime, fail, int, oneOf, text, uuid } from '../../core/schema.ts';
import { channels, may } from '../communities/communities.ts';
import { findBarrier, findBehind, roomOfChannel } from '../voice/voiceChannels.ts';
import { announceStream } from './liveNotices.ts';
import {
  changeShare,
  community_live_screen_sessions,
  endShare,
  isInOwnRoom,
  isOver,
  listActive,
  requireOwnShare,
  shareCategory,
} from './shares.ts';

/**
 * Each channel has one stream at a time. Whoever begins again while theirs goes on keeps it, unless it is recorded:
 * they may not want that this time.
 */
export const upsert_community_live_screen_session = rpc(
  {
    target_community_id: uuid,
    target_channel_id: uuid,
    target_livekit_room_name: text,
    target_title: text,
    target_category: shareCategory,
    target_application_name: text,
    target_participant_count: int,
  },
  ({ db, me }, given) => {
    const { target_community_id: community_id, target_channel_id: channel_id } = given;
    const channel = db(channels).get(channel_id);
    if (channel?.community_id !== community_id || channel.type !== 'voice') fail('LIVE_CHANNEL_INVALID');
    if (given.target_livekit_room_name !== roomOfChannel(channel)) fail('LIVE_ROOM_INVALID');
    const maySpeak = may(db, me, 'speakInVoice', { community_id, channel });
    if (findBarrier(db, channel, me) || findBehind(db, channel) || !maySpeak) fail('LIVE_FORBIDDEN', '42501');
    const running = listActive(db).find(share => share.channel_id === channel_id && !isInOwnRoom(share));
    if (running && running.broadcaster_user_id !== me) fail('LIVE_SHARE_CONFLICT', '23505');
    const shown = {
      title: given.target_title.slice(0, 160),
      category: given.target_category,
      application_name: given.target_application_name.slice(0, 120),
      participant_count: given.target_participant_count,
    };
    if (running?.recorded_since) endShare(db, running);
    else if (running) {
      const last_heartbeat_at = currentTime();
      return changeShare(db, running, { ...shown, status: 'live', last_heartbeat_at, updated_at: last_heartbeat_at });
    }
    const livekit_room_name = roomOfChannel(channel);
    const share = db(community_live_screen_sessions).insert({
      community_id,
      channel_id,
      livekit_room_name,
      broadcaster_user_id: me,
      ...shown,
    });
    announceStream(db, share);
    return share;
  },
);

/** Answers an ended stream as it is: its broadcaster learns from that. */
export const heartbeat_community_live_screen_session = rpc(
  {
    target_session_id: uuid,
    target_participant_count: int.null,
    target_status: oneOf('starting', 'live', 'reconnecting'),
  },
  ({ db, me }, { target_session_id, target_participant_count, target_status: status }) => {
    const share = requireOwnShare(db, target_session_id, me);
    if (isOver(share)) return share;
    const last_heartbeat_at = currentTime();
    return changeShare(db, share, {
      status,
      last_heartbeat_at,
      participant_count: target_participant_count ?? share.participant_count,
      ...(status !== share.status && { updated_at: last_heartbeat_at }),
    });
  },
);

export const end_community_live_screen_session = rpc(
  { target_session_id: uuid, target_status: oneOf('ended', 'terminated') },
  ({ db, me }, { target_session_id, target_status }) =>
    endShare(db, requireOwnShare(db, target_session_id, me), target_status),
);

/** What isn't given stays. */
export const update_community_live_screen_broadcast_metadata = rpc(
  {
    target_session_id: uuid,
    target_title: text.null,
    target_description: text.null,
    target_category: shareCategory.null,
    target_application_name: text.null,
    target_language_code: text.null,
    target_chat_mode: text.null,
  },
  ({ db, me }, given) => {
    const share = requireOwnShare(db, given.target_session_id, me);
    if (isOver(share)) fail('LIVE_ENDED');
    return changeShare(db, share, {
      title: given.target_title ?? share.title,
      description: given.target_description ?? share.description,
      category: given.target_category ?? share.category,
      application_name: given.target_application_name ?? share.application_name,
      language_code: given.target_language_code ?? share.language_code,
      chat_mode: given.target_chat_mode ?? share.chat_mode,
      updated_at: currentTime(),
    });
  },
);

/** The hosted service asks for less when its media servers are busy. Here they never are. */
export const read_my_live_resource_budget_v1 = rpc({}, () => ({ quality: 'full' }));
