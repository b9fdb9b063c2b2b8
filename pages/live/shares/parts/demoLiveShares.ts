/*
 * Answers listing, watching and reporting from `demoData` instead of a backend, in the same result
 * shapes as the live service. `satisfies` checks the signatures, while `Partial` allows the
 * broadcasting methods to be absent.
 */
import { type DemoLiveSession, demoData } from '#core/demo/demoData.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { sortLiveShares } from '../liveScreenShareScoring.ts';
import type { LiveScreenShareService } from '../liveScreenShareService.ts';
import { clampLiveListLimit } from './listing.ts';

const gone = failure('LIVE_NOT_FOUND', 'This demo live stream is unavailable.');
/**
 * Only null and undefined count as gone, so a viewer count of 0 is still a successful answer.
 */
const found = <Data>(data: Data | null | undefined): ServiceResult<Data> =>
  data === undefined || data === null ? gone : { ok: true, data };

/**
 * Both friend filters ask the same question. Otherwise a filter that is no known category lets
 * every stream through, while a known one without matches gives an empty list.
 */
function isWanted({ category, friendViewerIds }: DemoLiveSession, filter: string): boolean {
  if (filter === 'following' || filter === 'friends_watching') return friendViewerIds.length > 0;
  return filter === category || !demoData.demoCategoryCounts.some(known => known.category === filter);
}

/** The same for whoever tries the application without a backend. Nobody can go live there. */
export const demoLiveShares = {
  async listVisibleLiveShares({ filter = 'all', sort = 'recommended', limit } = {}) {
    const shares = demoData.listDemoLiveSessions().filter(share => isWanted(share, filter));
    // Sorting precedes the cut, so the limit keeps the first streams of the chosen order.
    return {
      ok: true,
      data: { items: sortLiveShares(shares, sort).slice(0, clampLiveListLimit(limit)), nextCursor: null },
    };
  },
  getVisibleLiveShareById: async id => found(demoData.findDemoLiveSession(id.trim())),
  countLiveNowDirectory: async () => found(demoData.listDemoLiveSessions().length),
  joinAsViewer: async id => found(demoData.joinDemoLiveViewer(id)),
  heartbeatViewer: async id => found(demoData.findDemoLiveSession(id)?.viewerCount),
  leaveAsViewer: async id => found(demoData.leaveDemoLiveViewer(id)),
  reportLiveShare: async id => (demoData.hasDemoLiveSession(id) ? { ok: true, data: true } : gone),
} satisfies Partial<LiveScreenShareService>;
