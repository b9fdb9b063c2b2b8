import {
  type DeviceReadPositions,
  deviceReadPositions,
  type ReadMessage,
} from '#communities/unread/deviceReadPositions.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Tells the backend how far somebody has read, or keeps it on this device where the backend doesn't. */
export interface ChannelReadPosition {
  /** The backend never goes back. What can't be told now is told with the next message. */
  markRead(place: ReadMessage & { channelId: string }): Promise<void>;
}

/** How the backend answers for a procedure that it doesn't have. */
const missingProcedure = 'PGRST202';

interface Needs extends Pick<ServiceBackend, 'getClient'> {
  /** Whoever has signed in meanwhile has read nothing of it. */
  hasEnded(): boolean;
  positions: Pick<DeviceReadPositions, 'keep'>;
}

export function createChannelReadPosition({ getClient, hasEnded, positions }: Needs): ChannelReadPosition {
  /** The last message read in each channel that is not told yet. */
  const waiting = new Map<string, ReadMessage>();
  const told = new Map<string, string>();
  const running = new Set<string>();
  let isOffered = true;

  async function tell(channelId: string): Promise<void> {
    for (let message = waiting.get(channelId); message; message = waiting.get(channelId)) {
      waiting.delete(channelId);
      if (hasEnded()) return;
      if (!isOffered) {
        positions.keep(channelId, message);
        continue;
      }
      const { messageId } = message;
      const args = { target_channel_id: channelId, target_message_id: messageId };
      const reply = await getClient()?.rpc('mark_channel_read_v1', args);
      if (!reply?.error) {
        told.set(channelId, messageId);
        continue;
      }
      isOffered = reply.error.code !== missingProcedure;
      if (!isOffered) positions.keep(channelId, message);
      loggingService.logWarn('A channel could not be marked as read', { code: reply.error.code }, 'read-state');
    }
  }

  return {
    async markRead({ channelId, messageId, sequence }) {
      if (!isUuid(messageId) || told.get(channelId) === messageId) return;
      waiting.set(channelId, { messageId, sequence });
      if (running.has(channelId)) return;
      running.add(channelId);
      await tell(channelId).finally(() => running.delete(channelId));
    },
  };
}

export const channelReadPosition = kept('channelReadPosition', shell =>
  createChannelReadPosition({
    ...serviceBackend,
    hasEnded: () => shell.hasEnded,
    positions: shell.use(deviceReadPositions),
  }),
);
