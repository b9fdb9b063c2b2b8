import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { createChannelEmojiService } from './channelEmojiService.ts';
import { createSubscriptionCalls } from './subscriptionCalls.ts';

/** Names a badge: how much somebody pays for a channel, and for how many months. */
export const badgeImageKey = (tier: number, milestone: number): string => `${tier}:${milestone}`;

interface Choice {
  readonly tier: number;
  readonly milestone: number;
  readonly emojiId: string;
}

export function createChannelBadgeImages(backend: Pick<ServiceBackend, 'getClient'>) {
  const call = createSubscriptionCalls(backend);
  const emojis = createChannelEmojiService(backend);
  return {
    /** The pictures that a broadcaster has chosen for badges, by `badgeImageKey`. They can be loaded for two minutes. */
    async readForLive(p_session_id: string): Promise<ReadonlyMap<string, string>> {
      const answer = await call('list_live_channel_badge_images_v1', { p_session_id }, ({ items }) =>
        Array.isArray(items) ? (items.filter(isRecord) as unknown as Choice[]) : undefined,
      );
      const chosen = answer.ok ? answer.data : [];
      const found = await emojis.assets(chosen.map(({ emojiId }) => emojiId));
      const addresses = new Map(found.map(({ id, imageUrl }) => [id, imageUrl]));
      return new Map(
        chosen.flatMap(({ tier, milestone, emojiId }) => {
          const address = addresses.get(emojiId);
          return address ? [[badgeImageKey(tier, milestone), address]] : [];
        }),
      );
    },
  };
}

export const channelBadgeImages = createChannelBadgeImages(serviceBackend);
