import { type LiveShareCategory, normalizeLiveShareCategory } from './liveScreenShareLiveness.ts';

/** The last two are final. */
const LIVE_SHARE_STATUSES = ['starting', 'live', 'reconnecting', 'ended', 'terminated'] as const;
export type LiveShareStatus = (typeof LIVE_SHARE_STATUSES)[number];

/** A screen that somebody shares from a voice channel, and that others can watch. Times are ISO 8601. */
export interface LiveShareSession {
  readonly id: string;
  readonly livekitRoomName: string;
  readonly communityId: string;
  readonly channelId: string;
  readonly broadcasterUserId: string;
  readonly title: string;
  /** In the broadcaster's words; empty where they gave none, as is the language. */
  readonly description: string;
  readonly languageCode: string;
  readonly category: LiveShareCategory;
  readonly applicationName: string;
  readonly status: LiveShareStatus;
  readonly startedAt: string;
  readonly endedAt: string | null;
  readonly viewerCount: number;
  /** In the voice room. */
  readonly participantCount: number;
  readonly previewUpdatedAt: string | null;
  readonly isRecorded: boolean;
  /* What follows is known only of streams that were read for somebody: elsewhere it is empty. */
  readonly communityName: string;
  readonly channelName: string;
  readonly broadcasterDisplayName: string;
  readonly broadcasterUsername: string;
  /** Friends of the reader. */
  readonly friendViewerIds: readonly string[];
  /** How close the stream is to the reader, by the backend's judgement. */
  readonly relevanceScore: number;
}

/** What a broadcaster gives. */
export interface LiveShareUpsertInput {
  readonly communityId: string;
  readonly channelId: string;
  readonly livekitRoomName: string;
  readonly title?: string;
  readonly category?: LiveShareCategory;
  readonly applicationName?: string;
  readonly participantCount?: number;
}

/** Of the table, which names neither people nor places. */
export const LIVE_SHARE_COLUMNS =
  'id, livekit_room_name, community_id, channel_id, broadcaster_user_id, title, category, application_name, status, started_at, ended_at, viewer_count, participant_count, preview_updated_at';

export interface LiveShareRow {
  readonly id: string;
  readonly livekit_room_name: string;
  readonly community_id: string;
  readonly channel_id: string;
  readonly broadcaster_user_id: string;
  readonly title: string;
  readonly description?: string | null;
  readonly language_code?: string | null;
  readonly category: string;
  readonly application_name: string;
  readonly status: string;
  readonly started_at: string;
  readonly ended_at: string | null;
  readonly viewer_count: number;
  readonly participant_count: number;
  readonly preview_updated_at: string | null;
  readonly recorded_since?: string | null;
  readonly community_name?: string | null;
  readonly channel_name?: string | null;
  readonly broadcaster_display_name?: string | null;
  readonly broadcaster_username?: string | null;
  readonly friend_viewer_ids?: readonly string[] | null;
  readonly relevance_score?: number | string | null;
}

/** What the backend calls shared screens to which nobody has given a name. People read who is live instead. */
export const unnamed = 'Screen share';

/** Empty where nobody has given one. */
export const readStreamTitle = (title: string): string => (title === unnamed ? '' : title);

export const mapLiveShareRow = (row: LiveShareRow): LiveShareSession => ({
  id: row.id,
  livekitRoomName: row.livekit_room_name,
  communityId: row.community_id,
  channelId: row.channel_id,
  broadcasterUserId: row.broadcaster_user_id,
  title: readStreamTitle(row.title),
  description: row.description?.trim() ?? '',
  languageCode: row.language_code ?? '',
  category: normalizeLiveShareCategory(row.category),
  applicationName: row.application_name,
  status: LIVE_SHARE_STATUSES.find(status => status === row.status) ?? 'ended',
  startedAt: row.started_at,
  endedAt: row.ended_at,
  viewerCount: row.viewer_count,
  participantCount: row.participant_count,
  previewUpdatedAt: row.preview_updated_at,
  isRecorded: Boolean(row.recorded_since),
  communityName: row.community_name ?? '',
  channelName: row.channel_name ?? '',
  broadcasterDisplayName: row.broadcaster_display_name ?? '',
  broadcasterUsername: row.broadcaster_username ?? '',
  friendViewerIds: row.friend_viewer_ids ?? [],
  relevanceScore: Number(row.relevance_score ?? 0),
});
