import type {
  AudioReactionSummary,
  PodcastComment,
  PodcastEpisode,
  PodcastEpisodeStatus,
  RadioSession,
  RadioSessionStatus,
} from '../audioRecords.ts';

interface AudioRow {
  readonly id: string;
  readonly community_id: string;
  readonly title: string;
  readonly description: string | null;
  readonly tags: readonly string[] | null;
  readonly cover_url: string | null;
  readonly cover_storage_path: string | null;
  readonly created_at: string;
}

export interface RadioSessionRow extends AudioRow {
  readonly channel_id: string | null;
  readonly program_id: string | null;
  readonly host_user_id: string;
  readonly status: string;
  readonly starts_at: string;
  readonly scheduled_end_at: string | null;
  readonly actual_started_at: string | null;
  readonly ended_at: string | null;
  readonly listener_chat_channel_id: string | null;
  readonly listener_count: number | null;
  readonly stream_url: string | null;
  readonly is_featured: boolean;
}

export interface PodcastEpisodeRow extends AudioRow {
  readonly series_id: string | null;
  readonly author_user_id: string;
  readonly host_user_id: string | null;
  readonly audio_url: string | null;
  readonly audio_storage_path: string | null;
  readonly audio_mime_type: string | null;
  readonly audio_size_bytes: number | null;
  readonly duration_seconds: number | null;
  readonly is_explicit: boolean;
  readonly status: string;
  readonly published_at: string | null;
  readonly listener_count?: number | null;
}

/** What no row says of itself. */
export interface AudioFacts {
  readonly coverUrl: string | null;
  readonly reactionSummary: readonly AudioReactionSummary[];
  readonly isSavedByCurrentUser: boolean;
}

const toAudioRecord = (row: AudioRow, { coverUrl, reactionSummary, isSavedByCurrentUser }: AudioFacts) => ({
  id: row.id,
  communityId: row.community_id,
  title: row.title,
  description: row.description ?? '',
  tags: row.tags ?? [],
  coverUrl,
  coverStoragePath: row.cover_storage_path,
  reactionSummary,
  isSavedByCurrentUser,
});

/** A backend of tomorrow may know more words. */
const oneOf = <Word extends string>(words: readonly Word[], given: string, otherwise: Word): Word =>
  words.find(word => word === given) ?? otherwise;

const sessionStatuses: readonly RadioSessionStatus[] = ['draft', 'scheduled', 'live', 'ended', 'cancelled'];
const episodeStatuses: readonly PodcastEpisodeStatus[] = ['draft', 'published', 'archived'];

/** How far a broadcast is. */
export const readProgress = (
  row: Pick<RadioSessionRow, 'status' | 'actual_started_at' | 'ended_at' | 'stream_url'>,
): Pick<RadioSession, 'status' | 'actualStartedAt' | 'endedAt' | 'streamUrl'> => ({
  status: oneOf(sessionStatuses, row.status, 'scheduled'),
  actualStartedAt: row.actual_started_at,
  endedAt: row.ended_at,
  streamUrl: row.stream_url,
});

export const mapRadioSessionRow = (row: RadioSessionRow, facts: AudioFacts): RadioSession => ({
  ...toAudioRecord(row, facts),
  ...readProgress(row),
  channelId: row.channel_id,
  programId: row.program_id,
  hostUserId: row.host_user_id,
  createdAt: row.created_at,
  startsAt: row.starts_at,
  scheduledEndAt: row.scheduled_end_at,
  listenerChatChannelId: row.listener_chat_channel_id,
  listenerCount: row.listener_count ?? 0,
  isFeatured: row.is_featured,
});

export const mapPodcastEpisodeRow = (
  row: PodcastEpisodeRow,
  facts: AudioFacts,
  comments: readonly PodcastComment[],
): PodcastEpisode => ({
  ...toAudioRecord(row, facts),
  seriesId: row.series_id,
  authorUserId: row.author_user_id,
  hostUserId: row.host_user_id,
  audioUrl: row.audio_url,
  audioStoragePath: row.audio_storage_path,
  audioMimeType: row.audio_mime_type,
  audioSizeBytes: row.audio_size_bytes,
  durationSeconds: row.duration_seconds ?? 0,
  publishedAt: row.published_at ?? row.created_at,
  isExplicit: row.is_explicit,
  status: oneOf(episodeStatuses, row.status, 'draft'),
  listenerCount: row.listener_count ?? 0,
  commentPreview: comments.slice(0, 3),
  commentCount: comments.length,
});
