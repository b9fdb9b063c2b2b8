import { serviceBackend } from '#core/backend/serviceBackend.ts';
import type { LiveShares } from '#feed/liveNow/liveShares.ts';
import { createShareNews } from './createShareNews.ts';

const load = async () => (await import('./liveScreenShareService.ts')).liveScreenShareService;

/** What the home page shows of the streams of the person's own people. */
export const homeShares: LiveShares = {
  async listVisibleLiveShares(limit) {
    const shares = await load();
    const answer = await shares.listVisibleLiveShares({ filter: 'following_or_friends', limit });
    if (!answer.ok) return answer;
    const data = answer.data.items.map(share => ({
      ...share,
      broadcasterName: share.broadcasterDisplayName || share.broadcasterUsername,
    }));
    return { ok: true, data };
  },
  subscribeToVisibleLiveShares(onChange) {
    let isOver = false;
    let stop: (() => void) | undefined;
    void load().then(shares => {
      const isNews = createShareNews();
      if (!isOver) stop = shares.subscribeToVisibleLiveShares(change => isNews(change) && onChange());
    });
    return () => {
      isOver = true;
      stop?.();
    };
  },
  async readLivePreviews(ids, signal) {
    const { readLivePreviews } = await import('../broadcast/livePreviews.ts');
    return readLivePreviews(serviceBackend, ids, signal);
  },
};
