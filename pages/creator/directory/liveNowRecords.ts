import type { LiveShareCategory } from '#live/shares/liveScreenShareLiveness.ts';
import type { LiveShareSession } from '#live/shares/liveShare.ts';

/** Somebody who goes live by themselves, or a company. */
export type PublisherKind = 'creator' | 'publisher';

/** A publisher's stream, as Live Now shows it to everybody. */
export interface LiveNowItem extends LiveShareSession {
  /** Broadcasters may keep it to themselves. */
  readonly viewerCountKnown: boolean;
  readonly coverImageUrl: string | null;
  readonly broadcasterAvatarUrl: string | null;
  readonly badge: PublisherKind | null;
  /** What viewers should know beforehand, in the broadcaster's words. */
  readonly contentWarning: string;
  readonly isAgeRestricted: boolean;
  /** A film of it without sound. */
  readonly previewUrl: string | null;
}

/** What Live Now is narrowed to. */
export interface LiveNowFilters {
  readonly search: string;
  /** One of `LIVE_NOW_CATEGORY_IDS`; null for all. */
  readonly category: string | null;
  /** Empty for all. */
  readonly language: string;
  readonly followingOnly: boolean;
}

export type LiveNowSort = 'viewers' | 'newest';

export interface LiveNowCursor {
  readonly startedAt: string;
  readonly id: string;
}

export interface LiveNowQuery extends Partial<LiveNowFilters> {
  readonly sort?: LiveNowSort;
  /** Fifty at most. */
  readonly limit?: number;
  readonly cursor?: LiveNowCursor | null;
}

export interface LiveNowPage {
  readonly items: readonly LiveNowItem[];
  /** Where the next page begins; null after the last. */
  readonly nextCursor: LiveNowCursor | null;
}

export interface LiveNowCategory {
  readonly id: string;
  readonly count: number;
}

/** A stream that a publisher has planned. */
export interface UpcomingPublisherSchedule {
  readonly id: string;
  readonly publisherUserId: string;
  readonly publisherName: string;
  readonly publisherAvatarUrl: string | null;
  readonly publisherKind: PublisherKind | null;
  readonly title: string;
  readonly category: LiveShareCategory;
  readonly languageCode: string;
  readonly scheduledStartAt: string;
}

/** Somebody who goes live now and then. */
export interface RecommendedPublisher {
  readonly userId: string;
  readonly displayName: string;
  readonly username: string;
  readonly avatarUrl: string | null;
  /** Null for whoever plans streams without a badge. */
  readonly accountKind: PublisherKind | null;
  readonly bio: string;
  readonly categories: readonly string[];
  readonly nextScheduleTitle: string | null;
  readonly nextScheduleAt: string | null;
}
