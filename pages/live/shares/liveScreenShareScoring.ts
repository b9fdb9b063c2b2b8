import type { LiveShareSession } from './liveShare.ts';

type Figure = (share: LiveShareSession) => number | string;

const startedAt: Figure = share => share.startedAt;
const viewers: Figure = share => share.viewerCount;
const id: Figure = share => share.id;

const byViewers: readonly Figure[] = [viewers, startedAt, id];
const recommended: readonly Figure[] = [
  share => share.relevanceScore,
  share => share.friendViewerIds.length,
  ...byViewers,
];

/** By the first figure in which two streams differ, the higher first. Any other order than "viewers" is the recommended one. */
export function sortLiveShares(shares: readonly LiveShareSession[], sort: string): LiveShareSession[] {
  const figures = sort === 'viewers' ? byViewers : recommended;
  return shares.toSorted((one, other) => {
    const figure = figures.find(read => read(one) !== read(other));
    return figure ? (figure(one) > figure(other) ? -1 : 1) : 0;
  });
}
