import { demoData } from '#core/demo/demoData.ts';
import { failure } from '#core/values/serviceResult.ts';
import { LIVE_NOW_CATEGORY_IDS } from '#live/shares/liveScreenShareLiveness.ts';
import { sortLiveShares } from '#live/shares/liveScreenShareScoring.ts';
import type { LiveNowFilters, LiveNowItem } from '../liveNowRecords.ts';
import type { PublisherLiveNowService } from '../publisherLiveNowService.ts';

const details = { viewerCountKnown: true, coverImageUrl: null, languageCode: 'en', broadcasterAvatarUrl: null };

function find({ search = '', category, followingOnly }: Partial<LiveNowFilters>): LiveNowItem[] {
  const isOfCategory = (own: string) => !category || ['popular', 'communities', own].includes(category);
  const shares = demoData.listDemoLiveSessions().filter(share => {
    const said = [share.title, share.communityName, share.broadcasterDisplayName, ...share.tags].join(' ');
    const isWanted = said.toLowerCase().includes(search.trim().toLowerCase()) && isOfCategory(share.category);
    return isWanted && (!followingOnly || share.friendViewerIds.length > 0);
  });
  return sortLiveShares(shares, 'viewers').map(share => ({ ...share, ...details }));
}

/** The same for whoever tries the application without a backend. */
export const demoDirectory: PublisherLiveNowService = {
  listPublisherLiveNow: async (query = {}) => ({ ok: true, data: { items: find(query), nextCursor: null } }),
  countPublisherLiveNow: async filters => ({ ok: true, data: find(filters).length }),
  listLiveNowCategories: async () => ({
    ok: true,
    data: LIVE_NOW_CATEGORY_IDS.map(id => ({ id, count: find({ category: id }).length })),
  }),
  listUpcomingSchedules: async () => ({
    ok: true,
    data: demoData.demoSchedules.map(schedule => ({ ...schedule, publisherName: schedule.publisherDisplayName })),
  }),
  listMyScheduleReminders: async () => ({ ok: true, data: [...demoData.getDemoScheduleReminders()] }),
  setScheduleReminder: async (id, isWanted) =>
    demoData.setDemoScheduleReminder(id, isWanted)
      ? { ok: true, data: isWanted }
      : failure('LIVE_LIST_FAILED', 'This scheduled broadcast is unavailable in the demo.'),
  listRecommendedPublishers: async () => ({ ok: true, data: demoData.demoPublishers }),
};
