import { serverClock } from '#core/backend/serverClock.ts';
import {
  isLiveHeartbeatFresh,
  isLiveStatus,
  type LiveShareCategory,
  normalizeLiveShareCategory,
} from '#live/shares/liveScreenShareLiveness.ts';

/** The stream that a broadcaster shows right now, as one viewer finds it. */
export interface BroadcasterLiveStatus {
  readonly sessionId: string;
  readonly title: string;
  readonly category: LiveShareCategory;
  readonly status: string;
  readonly startedAt: string;
  readonly lastHeartbeatAt: string | null;
  readonly viewerCount: number;
  readonly communityId: string;
  readonly channelId: string;
  readonly communityName: string;
  readonly channelName: string;
  readonly languageCode: string;
}

export type LiveRow = Readonly<Partial<Record<string, string | number | null>>>;

export const toBroadcasterLiveStatus = (row: LiveRow): BroadcasterLiveStatus => ({
  sessionId: String(row.id ?? ''),
  title: String(row.title ?? 'Live stream'),
  category: normalizeLiveShareCategory(row.category),
  status: String(row.status ?? 'live'),
  startedAt: String(row.started_at ?? new Date(serverClock.now()).toISOString()),
  lastHeartbeatAt: typeof row.last_heartbeat_at === 'string' ? row.last_heartbeat_at.trim() || null : null,
  viewerCount: Number(row.viewer_count ?? 0),
  communityId: String(row.community_id ?? ''),
  channelId: String(row.channel_id ?? ''),
  communityName: String(row.community_name ?? 'Community'),
  channelName: String(row.channel_name ?? 'channel'),
  languageCode: String(row.language_code ?? 'en'),
});

/** Whether there is still somebody behind it. */
export const isBroadcasterLiveFresh = (live: BroadcasterLiveStatus | null, now?: number): boolean =>
  Boolean(live?.sessionId) && isLiveStatus(live!.status) && isLiveHeartbeatFresh(live!.lastHeartbeatAt, now);
