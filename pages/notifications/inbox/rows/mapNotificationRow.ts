import { type NoticeFeatures, readNotice } from '../noticeKinds.ts';
import type { NotificationItem } from '../notificationItem.ts';
import type { NotificationRecord } from '../notificationRecord.ts';

export function mapNotificationRow(features: NoticeFeatures, row: NotificationRecord): NotificationItem {
  const notice = readNotice(features, row);
  const { deepLink = row.deep_link, ...marks } = notice?.marks ?? {};
  return {
    id: row.id,
    category: row.category,
    title: row.title,
    preview: row.preview,
    ...(notice && { localCopy: notice.localCopy }),
    ...marks,
    createdAt: row.created_at,
    ...(row.read_at && { readAt: row.read_at }),
    ...(row.actor_id && { actorId: row.actor_id }),
    context: {
      kind: row.context_kind,
      label: row.context_label,
      ...(row.community_id && { communityId: row.community_id }),
      ...(row.channel_id && { channelId: row.channel_id }),
      ...(row.message_id && { messageId: row.message_id }),
      ...(row.podcast_episode_id && { podcastEpisodeId: row.podcast_episode_id }),
      ...(row.meeting_room_id && { meetingRoomId: row.meeting_room_id }),
      ...(row.meeting_session_id && { meetingSessionId: row.meeting_session_id }),
      ...(row.meeting_starts_at && { meetingStartsAt: row.meeting_starts_at }),
      ...(deepLink && { deepLink }),
      ...(row.user_id && { userId: row.user_id }),
    },
  };
}
