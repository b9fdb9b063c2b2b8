import type { ServiceResult } from '#core/values/serviceResult.ts';
import { service } from '#shell/kernel/service.ts';

/** Somebody's stream that the person may watch. */
export interface LiveShareSession {
  readonly id: string;
  readonly status: string;
  readonly broadcasterUserId: string;
  readonly broadcasterName: string;
  /** Empty while it isn't known, or there is none. */
  readonly communityName?: string;
  readonly title: string;
  readonly category: string;
  readonly startedAt: string;
  /** Where it comes from. */
  readonly communityId?: string;
  /** Absent where the broadcaster keeps it to themselves. */
  readonly viewerCount?: number;
}

export interface LivePreview {
  readonly url: string;
  /** In milliseconds since 1970. */
  readonly expiresAt: number;
}

export interface LiveShares {
  /** Streams of friends and of people whom the person follows. */
  listVisibleLiveShares(limit: number): Promise<ServiceResult<readonly LiveShareSession[]>>;
  subscribeToVisibleLiveShares(onChange: () => void): () => void;
  /** A late frame of each stream that has one. */
  readLivePreviews(ids: readonly string[], signal: AbortSignal): Promise<ReadonlyMap<string, LivePreview>>;
}

/** Provided by the live streams. Without them home says nothing about who is live. */
export const liveShares = service<LiveShares | null>('liveShares', null);
