import type { Shell } from '#shell/kernel/shell.ts';
import { placeBehind } from '#shell/navigation/placeBehind.ts';

/** Opens a recording, at the moment of the clip that leads there. It leads back to where it was opened. */
export const openReplay = (shell: Shell, replayId: string, sourceClipId?: string): Promise<boolean> =>
  shell.navigation.open({
    view: 'live',
    replayId,
    returnTo: placeBehind(shell),
    ...(sourceClipId && { sourceClipId }),
  });
