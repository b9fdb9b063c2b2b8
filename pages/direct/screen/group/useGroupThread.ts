import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { groupConversations } from '../../groups/groupConversations.ts';
import type { GroupThread } from '../../records/groupConversation.ts';

/** The group that is open, as soon as it has been read. */
export function useGroupThread(groupId: string | undefined): GroupThread | undefined {
  const controller = useShell().use(groupConversations);
  const thread = useStoreValue(controller, state => state.thread);
  useEffect(() => controller.watch(), [controller]);
  useEffect(() => controller.select(groupId ?? null), [controller, groupId]);
  useEffect(() => () => controller.select(null), [controller]);
  return thread?.id === groupId ? (thread ?? undefined) : undefined;
}
