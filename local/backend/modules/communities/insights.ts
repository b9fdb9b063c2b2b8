import { beyond } from '../../core/beyond.ts';
import { every, rpc } from '../../core/module.ts';
import { currentTime, id, int, now, table, time, uuid } from '../../core/schema.ts';
import { messages } from '../chat/messages.ts';
import { roomOfChannel } from '../voice/voiceChannels.ts';
import { canViewChannel, channels, community_members, requirePermission } from './communities.ts';
import { safety_reports } from './reports.ts';

/** How long people were together in a voice channel, without their names. */
export const voice_channel_sessions = table({
  id,
  channel_id: uuid.refs('channels', 'cascade'),
  participant_minutes: int,
  peak: int,
  started_at: now,
  ended_at: time.null,
});

export const countVoice = every(60_000, ({ db, mediaServer }) => {
  const sessions = db(voice_channel_sessions);
  for (const channel of db(channels).where({ type: 'voice' })) {
    const guests = mediaServer?.listGuests(roomOfChannel(channel)).length ?? 0;
    const running = sessions.find({ channel_id: channel.id, ended_at: null });
    if (running && !guests) sessions.update({ id: running.id }, { ended_at: currentTime() });
    if (!guests) continue;
    const { participant_minutes, peak, ...session } = running ?? { channel_id: channel.id, ...nobody };
    const figures = { participant_minutes: participant_minutes + guests, peak: Math.max(peak, guests) };
    sessions.upsert({ ...session, ...figures });
  }
});
const nobody = { participant_minutes: 0, peak: 0 };

export const get_community_insights_v2 = rpc(
  { target_community_id: uuid, window_days: int },
  ({ db, me }, { target_community_id: community_id, window_days }) => {
    requirePermission(db, me, 'manageCommunity', community_id);
    const since = new Date(Date.now() - window_days * 86_400_000).toISOString();
    const places = db(channels)
      .where({ community_id })
      .filter(channel => canViewChannel(db, channel, me));
    const ids = new Set(places.map(channel => channel.id));
    const said = db(messages)
      .where({ community_id, deleted_at: null })
      .filter(message => message.created_at >= since && ids.has(message.channel_id));
    const counts = Map.groupBy(said, message => message.channel_id);
    const sessions = places
      .flatMap(({ id: channel_id }) => db(voice_channel_sessions).where({ channel_id }))
      .filter(({ started_at }) => started_at >= since);
    const members = db(community_members).where({ community_id });
    const reports = db(safety_reports).where({ community_id, conversation_id: null });
    return {
      generated_at: currentTime(),
      window_days,
      member_count: members.length,
      new_members: members.filter(({ joined_at }) => joined_at >= since).length,
      active_members: new Set(said.map(({ author_id }) => author_id)).size,
      messages_total: said.length,
      active_channels: counts.size,
      messages_by_channel: places
        .filter(({ id: channel_id }) => counts.has(channel_id))
        .map(({ id: channel_id, name, type }) => ({
          // Without it nobody sees in which channels people write.
          ...beyond({
            channel_id,
            channel_name: name,
            channel_type: type,
            message_count: counts.get(channel_id)!.length,
          }),
        }))
        .sort((one, other) => other.message_count - one.message_count),
      voice_sessions: sessions.length,
      voice_participant_minutes: sessions.reduce((sum, { participant_minutes }) => sum + participant_minutes, 0),
      voice_peak_concurrent: Math.max(0, ...sessions.map(({ peak }) => peak)),
      open_reports: reports.filter(({ status }) => status === 'open').length,
      reports_total: reports.length,
    };
  },
);
