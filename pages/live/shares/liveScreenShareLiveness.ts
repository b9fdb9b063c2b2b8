import { isOneOf } from '#contract/exchanges/reader.ts';
import { serverClock } from '#core/backend/serverClock.ts';

/** The words under which a stream is stored. */
export const liveShareCategories = ['game', 'chat', 'education', 'watch_together', 'other'] as const;
export type LiveShareCategory = (typeof liveShareCategories)[number];

/** What Live Now can be narrowed to, in the order in which people see it. */
export const LIVE_NOW_CATEGORY_IDS = ['popular', 'communities', ...liveShareCategories] as const;

export const isLiveShareCategory = isOneOf(...liveShareCategories);
export const isLiveNowCategoryId = isOneOf(...LIVE_NOW_CATEGORY_IDS);

export const normalizeLiveShareCategory = (stored: unknown): LiveShareCategory =>
  isLiveShareCategory(stored) ? stored : 'other';

export const isLiveStatus = (status: string): boolean => status === 'live' || status === 'reconnecting';

export const isEndedLiveStatus = (status: string): boolean => status === 'ended' || status === 'terminated';

/** Broadcasters give a sign of life every 20 seconds, some of which may be lost. */
const longestSilence = 90_000;

/** Whether there is still somebody behind a stream that counts as live. */
export const isLiveHeartbeatFresh = (lastHeartbeatAt: string | null | undefined, now = serverClock.now()): boolean =>
  now - Date.parse(lastHeartbeatAt ?? '') <= longestSilence;
