import type { Shell } from '#shell/kernel/shell.ts';
import { placeBehind } from '#shell/navigation/placeBehind.ts';

interface WantedReplay {
  readonly id: string;
  /** A clip doesn't know it. */
  readonly title?: string;
}

/** Opens a recording, at the moment of the clip that leads there. It leads back to where it was opened. */
export const openReplay = (
  shell: Shell,
  { id: replayId, title: replayTitle }: WantedReplay,
  sourceClipId?: string,
): Promise<boolean> =>
  shell.navigation.open({
    view: 'live',
    replayId,
    returnTo: placeBehind(shell),
    ...(replayTitle && { replayTitle }),
    ...(sourceClipId && { sourceClipId }),
  });
