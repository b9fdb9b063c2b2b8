import type { FoundThing } from '#communities/discovery/discoverySources.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { isPlayableClipState, safeThumbnailUrl } from '../clips/clipMedia.ts';
import { clipsService } from '../clips/clipsService.ts';

/** Clips that everybody may see, for a search. */
export async function readPublicClips(
  { navigation, use }: Shell,
  signal: AbortSignal,
): Promise<ServiceResult<readonly FoundThing[]>> {
  const clips = await clipsService.list('for-you', null, null, signal);
  if (!clips.ok) return clips;
  const blocked = use(blockedUserIds).getSnapshot();
  return {
    ok: true,
    data: clips.data.items
      .filter(({ state, creatorId }) => isPlayableClipState(state) && !blocked.includes(creatorId))
      .map(({ id, title, creatorName, thumbnailUrl }) => ({
        id,
        title,
        detail: creatorName,
        start: <PlaceCover seed={id} picture={safeThumbnailUrl(thumbnailUrl)} />,
        open: () => void navigation.open({ view: 'clips', clipId: id }),
      })),
  };
}
