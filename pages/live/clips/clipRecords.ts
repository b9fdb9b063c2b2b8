/** What the backend tells of clips and replays. Times are milliseconds, unless they name a moment. */
type ClipOrientation = '16:9' | '9:16';

/** A short cut of a stream that is over. */
export interface ClipItem {
  readonly id: string;
  /** Empty for a clip that only says why it can't be seen. */
  readonly creatorId: string;
  readonly creatorName: string;
  readonly title: string;
  /** Where it begins in its replay. */
  readonly startMs: number;
  readonly durationMs: number;
  readonly orientation: ClipOrientation;
  /** "READY" can be watched; `isPlayableClipState` knows them all. */
  readonly state: string;
  /** Null unless the whole stream can be watched. */
  readonly replayId: string | null;
  readonly fullReplayAvailable: boolean;
  readonly thumbnailUrl: string | null;
  readonly createdAt: string;
  readonly communityName: string | null;
  /** Counts are null where they aren't shown. */
  readonly likeCount: number | null;
  readonly commentCount: number | null;
  readonly views: number | null;
  readonly liked: boolean;
  readonly saved: boolean;
  /** The stream that its creator shows right now. */
  readonly currentLiveSessionId: string | null;
  /** Set by the screens for the person's own clips. */
  readonly canRemove?: boolean;
}

/** The recording of a stream that is over, in lists. */
export interface ReplayItem {
  readonly id: string;
  readonly title: string;
  readonly thumbnailUrl: string | null;
  readonly durationMs: number;
  readonly createdAt: string;
  readonly peakViewers: number | null;
  readonly views: number | null;
  /** Only what says so can't be watched. */
  readonly fullReplayAvailable?: boolean;
  readonly state?: string;
}

export interface LibraryPage<Item> {
  readonly items: readonly Item[];
  /** Null after the last page. */
  readonly nextCursor: string | null;
}
export type ClipLibraryPage = LibraryPage<ClipItem>;

/** One of the feeds of the viewer, or the clips of a place or a person. */
export type ClipSurface = 'for-you' | 'following' | 'communities' | 'live-new' | LibraryScope;
export type LibraryScope = 'community' | 'profile';

export interface TimeRange {
  readonly startMs: number;
  readonly endMs: number;
}

/** A replay that the person may cut clips from. */
export interface ClipReplay {
  readonly id: string;
  readonly title: string;
  readonly durationMs: number;
  readonly communityName: string | null;
  /** Whether its clips may be shown in that community. */
  readonly communityShareAllowed: boolean;
  /** What no clip may contain. */
  readonly excludedRanges: readonly TimeRange[];
  /** Width divided by height. */
  readonly sourceAspectRatio: number;
  readonly canClip: boolean;
}

/** Where a replay stands on the profile of whoever was live. */
export type ReplayAudience = 'PUBLIC' | 'FOLLOWERS' | 'COMMUNITY' | 'PRIVATE';

/** What becomes of a stream after its end. */
export interface ClipRecording extends ClipReplay {
  readonly state: string;
  /** 0 to 100 while it is being prepared. */
  readonly progress: number | null;
  readonly audience?: ReplayAudience | null;
  readonly allowedAudiences: readonly ReplayAudience[];
}

/** Fractions of the picture, from 0 to 1. */
export interface ClipCrop {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** What the editor publishes. */
export interface ClipDraft extends TimeRange {
  readonly title: string;
  readonly orientation: ClipOrientation;
  /** Null for horizontal clips. */
  readonly crop: ClipCrop | null;
  readonly targets: { readonly profile: boolean; readonly feed: boolean; readonly community: boolean };
}

export interface ClipComment {
  readonly id: string;
  readonly authorId?: string;
  readonly authorName: string;
  readonly body: string;
  readonly createdAt?: string;
}

/** Whether those who watch a stream may cut clips from it. */
export interface ViewerClippingSettings {
  readonly enabled: boolean;
  readonly followersOnly: boolean;
}

/** A film in memory. Whoever asked for it releases its address. */
export interface ClipMedia {
  readonly url: string;
  readonly captionUrl?: string;
  readonly captionLanguage?: string;
}

/** Each is told once for a clip while it is the current one. */
export type ClipEventKind =
  | 'IMPRESSION'
  | 'PLAY_STARTED'
  | 'MEANINGFUL_WATCH'
  | 'COMPLETION'
  | 'FULL_BROADCAST_CLICK'
  | 'CREATOR_LIVE_CLICK'
  | 'SKIP_NEXT';
