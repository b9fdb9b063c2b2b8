import { useEffect } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { messageStore } from '../history/messageStore.ts';
import { useMessage } from '../history/useMessage.ts';
import { useChannelMessagePin } from '../live/useChannelMessagePin.ts';

/** The pin of an open channel, which says what its message says now, and goes with it. */
export function useCurrentPin(channelId: string) {
  const { use } = useShell();
  const pin = useChannelMessagePin(channelId);
  const { pinnedMessage, refreshPin } = pin;
  const { deletedAt, editedAt } = useMessage(use(messageStore).of(channelId), pinnedMessage?.id) ?? {};
  const changedAt = deletedAt ?? editedAt;
  useEffect(() => {
    if (changedAt) refreshPin();
  }, [changedAt, refreshPin]);
  return pin;
}
