import type { NotificationItem } from './notificationItem.ts';

/** A row of the table `notifications`. A backend that has not been brought up to date lacks the last columns. */
export interface NotificationRecord {
  id: string;
  category: NotificationItem['category'];
  title: string;
  preview: string;
  actor_id: string | null;
  context_kind: string;
  context_label: string;
  community_id: string | null;
  channel_id: string | null;
  message_id: string | null;
  user_id: string | null;
  created_at: string;
  read_at: string | null;
  podcast_episode_id?: string | null;
  meeting_room_id?: string | null;
  meeting_session_id?: string | null;
  meeting_starts_at?: string | null;
  deep_link?: string | null;
  source_event_id?: string | null;
  resource_id?: string | null;
  safe_metadata?: unknown;
}
