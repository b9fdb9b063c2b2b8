/** What the backend tells of radio and podcasts. Moments are ISO texts. */

export type AudioItemType = 'radio_session' | 'podcast_episode';

export interface AudioReactionSummary {
  readonly emoji: string;
  readonly count: number;
  readonly reactedByCurrentUser: boolean;
}

interface AudioRecord {
  readonly id: string;
  readonly communityId: string;
  readonly title: string;
  readonly description: string;
  readonly tags: readonly string[];
  /** Loads for an hour. */
  readonly coverUrl: string | null;
  /** Where the picture lies in `audio-covers`. */
  readonly coverStoragePath: string | null;
  readonly reactionSummary: readonly AudioReactionSummary[];
  readonly isSavedByCurrentUser: boolean;
}

export type RadioSessionStatus = 'draft' | 'scheduled' | 'live' | 'ended' | 'cancelled';

/** One broadcast of a station: planned, on the air or over. */
export interface RadioSession extends AudioRecord {
  readonly channelId: string | null;
  readonly programId: string | null;
  readonly hostUserId: string;
  readonly status: RadioSessionStatus;
  /** When it was planned. */
  readonly createdAt: string;
  readonly startsAt: string;
  readonly scheduledEndAt: string | null;
  readonly actualStartedAt: string | null;
  /** Also of one that was cancelled. */
  readonly endedAt: string | null;
  readonly listenerChatChannelId: string | null;
  readonly listenerCount: number;
  readonly streamUrl: string | null;
  readonly isFeatured: boolean;
}

export type PodcastEpisodeStatus = 'draft' | 'published' | 'archived';

export interface PodcastEpisode extends AudioRecord {
  readonly seriesId: string | null;
  readonly authorUserId: string;
  readonly hostUserId: string | null;
  /** Of a recording elsewhere. */
  readonly audioUrl: string | null;
  /** Where the recording lies in `podcast-audio`; the player finds its address. */
  readonly audioStoragePath: string | null;
  readonly audioMimeType: string | null;
  readonly audioSizeBytes: number | null;
  readonly durationSeconds: number;
  /** Of a draft, when it was begun. */
  readonly publishedAt: string;
  readonly status: PodcastEpisodeStatus;
  readonly isExplicit: boolean;
  /** How many people have heard it, each counted once. */
  readonly listenerCount: number;
  /** The three newest. */
  readonly commentPreview: readonly PodcastComment[];
  readonly commentCount: number;
}

export interface PodcastComment {
  readonly id: string;
  /** Null once that person's account is gone. */
  readonly authorId: string | null;
  readonly body: string;
  readonly replyToCommentId: string | null;
  readonly createdAt: string;
  readonly updatedAt: string;
  readonly isOwn: boolean;
}
