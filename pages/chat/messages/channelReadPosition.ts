import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Tells the backend how far somebody has read. */
export interface ChannelReadPosition {
  /** The backend never goes back. What can't be told now is told with the next message. */
  markRead(place: { channelId: string; messageId: string }): Promise<void>;
}

/** How the backend answers for a procedure that it doesn't have. */
const missingProcedure = 'PGRST202';

interface Needs extends Pick<ServiceBackend, 'getClient'> {
  /** Whoever has signed in meanwhile has read nothing of it. */
  hasEnded(): boolean;
}

export function createChannelReadPosition({ getClient, hasEnded }: Needs): ChannelReadPosition {
  /** The last message read in each channel that is not told yet. */
  const waiting = new Map<string, string>();
  const told = new Map<string, string>();
  const running = new Set<string>();
  let isOffered = true;

  async function tell(channelId: string): Promise<void> {
    for (let messageId = waiting.get(channelId); messageId; messageId = waiting.get(channelId)) {
      waiting.delete(channelId);
      if (hasEnded()) return;
      const args = { target_channel_id: channelId, target_message_id: messageId };
      const reply = await getClient()?.rpc('mark_channel_read_v1', args);
      if (!reply?.error) {
        told.set(channelId, messageId);
        continue;
      }
      isOffered = reply.error.code !== missingProcedure;
      loggingService.logWarn('A channel could not be marked as read', { code: reply.error.code }, 'read-state');
    }
  }

  return {
    async markRead({ channelId, messageId }) {
      if (!isOffered || !isUuid(messageId) || told.get(channelId) === messageId) return;
      waiting.set(channelId, messageId);
      if (running.has(channelId)) return;
      running.add(channelId);
      await tell(channelId).finally(() => running.delete(channelId));
    },
  };
}

export const channelReadPosition = kept('channelReadPosition', shell =>
  createChannelReadPosition({ ...serviceBackend, hasEnded: () => shell.hasEnded }),
);
