import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { answeredChannelMessages } from '../../history/answeredChannelMessages.ts';
import { messageStore } from '../../history/messageStore.ts';
import { useMessage } from '../../history/useMessage.ts';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';
import { useChannelMessagePin } from '../../live/useChannelMessagePin.ts';

/** The pin of an open channel, which says what its message says now, and goes with it. */
export function useCurrentPin(channelId: string) {
  const { use } = useShell();
  const pin = useChannelMessagePin(channelId);
  const { pinnedMessage, refreshPin } = pin;
  const message = useMessage(use(messageStore).of(channelId), pinnedMessage?.id);
  const { deletedAt, editedAt } = message ?? {};
  const changedAt = deletedAt ?? editedAt;
  useEffect(() => {
    if (changedAt) refreshPin();
  }, [changedAt, refreshPin]);
  const excerpt = useExcerpt(pinnedMessage, message);
  return { ...pin, pinnedMessage: pinnedMessage && { ...pinnedMessage, excerpt } };
}

/** Not every backend tells with the pin what its message says. */
function useExcerpt(
  pin: ReturnType<typeof useChannelMessagePin>['pinnedMessage'],
  atHand: WorkspaceMessage | undefined,
) {
  const { use } = useShell();
  const distant = use(answeredChannelMessages);
  const isWanted = pin !== null && pin.excerpt === undefined && !atHand;
  useEffect(() => {
    if (isWanted) void distant.look(pin.id);
  }, [distant, isWanted, pin]);
  const found = useStoreValue(distant, known => known.get(pin?.id ?? ''));
  const blocked = useStoreValue(use(blockedUserIds));
  const { authorId = '', body } = atHand ?? found ?? {};
  return pin?.excerpt ?? (blocked.includes(authorId) ? undefined : body);
}
