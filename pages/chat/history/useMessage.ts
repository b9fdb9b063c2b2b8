import type { ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ChannelHistory } from './channelHistory.ts';
import type { WorkspaceMessage } from './workspaceMessage.ts';

/** A message as it stands now: whoever has chosen it looks on while its author changes or deletes it. */
export const useMessage = (
  history: ReadableStore<ChannelHistory>,
  id: string | undefined,
): WorkspaceMessage | undefined =>
  useStoreValue(history, ({ messages }) => (id ? messages.find(message => message.id === id) : undefined));
