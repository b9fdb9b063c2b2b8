import { useEffect, useEffectEvent } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { JumpTarget } from '../../messages/jumpTarget.ts';
import { type ForumPost, forumPostService } from '../forumPostService.ts';

/** Opens the post that somebody was led to. It needn't be among those listed. */
export function useLinkedPost(
  target: JumpTarget | undefined,
  onOpen: (post: ForumPost, target: JumpTarget) => void,
): void {
  const { use } = useShell();
  const find = useEffectEvent(async (target: JumpTarget, isWanted: () => boolean) => {
    const answer = await use(forumPostService).findPost(target.messageId);
    if (!isWanted()) return;
    if (answer.ok) onOpen(answer.data, target);
    else pushFailure(answer.error);
  });
  useEffect(() => {
    if (!target) return undefined;
    let isWanted = true;
    void find(target, () => isWanted);
    return () => {
      isWanted = false;
    };
  }, [target]);
}
