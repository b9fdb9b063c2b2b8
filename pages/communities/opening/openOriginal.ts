import { messageStore } from '#chat/history/messageStore.ts';
import type { OriginalFrame } from '#chat/history/originals.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { communityStore } from '../joined/communityStore.ts';

/**
 * Shows a message in its place to somebody who needn't be in its community. `prove` finds out whether they may read it,
 * and gives up when they go elsewhere.
 */
export function openOriginal(
  shell: Shell,
  prove: (isCurrent: () => boolean) => Promise<OriginalFrame | null>,
): Promise<boolean> {
  return shell.navigation.prepare(async way => {
    const frame = await prove(way.isCurrent);
    const communityId = frame?.getWorkspace()?.id;
    if (!frame || !communityId || !way.isCurrent() || !shell.use(messageStore).originals.show(frame)) {
      frame?.retire();
      return;
    }
    const { id: messageId, channelId } = frame.message;
    way.open({ view: 'community', messageId }, () =>
      shell.use(communityStore).selection.switchCommunity(communityId, channelId),
    );
  });
}
