import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ClipReplay } from '../clips/clipRecords.ts';
import { clipsService } from '../clips/clipsService.ts';

export interface OwnReplay extends ClipReplay {
  /** Nobody else finds it. */
  readonly isHidden: boolean;
}

/** What somebody has recorded. Nothing says of a recording whether others find it: only what their profile lists does. */
export async function readOwnReplays(
  userId: string,
  signal: AbortSignal,
): Promise<ServiceResult<readonly OwnReplay[]>> {
  const [own, featured] = await Promise.all([
    clipsService.replays(userId, signal),
    clipsService.replayShowcase(userId),
  ]);
  if (!own.ok) return own;
  if (!featured.ok) return featured;
  const found = new Set(featured.data.map(({ id }) => id));
  const isHidden = ({ id }: ClipReplay) => !found.has(id);
  let cursor: string | null | undefined;
  while (cursor !== null && own.data.some(isHidden)) {
    const page = await clipsService.replayPage('profile', userId, cursor);
    if (!page.ok) return page;
    for (const { id } of page.data.items) found.add(id);
    cursor = page.data.nextCursor;
  }
  return { ok: true, data: own.data.map(replay => ({ ...replay, isHidden: isHidden(replay) })) };
}
