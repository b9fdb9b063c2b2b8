import type { ChannelEmoji } from '#chat/emoji/channelEmojis.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { createSubscriptionCalls } from './subscriptionCalls.ts';

const bucket = 'channel-emojis';
/** In seconds. */
const lifetime = 120;
const mostAtOnce = 48;

interface StoredEmoji {
  readonly id: string;
  readonly name: string;
  readonly path: string;
}

/** Leaves out what isn't whole, and what lies elsewhere than it should. */
const readItems = ({ items }: Readonly<Record<string, unknown>>): StoredEmoji[] =>
  (Array.isArray(items) ? items : []).filter(
    (item): item is StoredEmoji =>
      isRecord(item) &&
      typeof item.name === 'string' &&
      String(item.path).startsWith(`${item.publisherId}/${item.id}.`),
  );

/** The emojis of paid channels. Whatever can't be read counts as none. */
export function createChannelEmojiService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const call = createSubscriptionCalls({ getClient });

  async function sign(emojis: readonly StoredEmoji[]): Promise<readonly ChannelEmoji[]> {
    const paths = emojis.map(({ path }) => path);
    const signed = paths.length ? await getClient()?.storage.from(bucket).createSignedUrls(paths, lifetime) : undefined;
    const addresses = new Map(signed?.data?.map(({ path, signedUrl }) => [path, signedUrl]));
    return emojis.map(({ id, name, path }) => ({ id, name, imageUrl: addresses.get(path) || undefined }));
  }

  return {
    /** Those that the person may write now. */
    async list(): Promise<readonly ChannelEmoji[]> {
      const answer = await call('list_my_channel_emojis_v1', { p_context: 'picker' }, readItems);
      return answer.ok ? sign(answer.data) : [];
    },
    /** Those that stand in texts. */
    async find(ids: readonly string[]): Promise<readonly ChannelEmoji[]> {
      const p_ids = [...new Set(ids)].filter(isUuid).slice(0, mostAtOnce);
      const answer = p_ids.length ? await call('read_channel_emoji_assets_v1', { p_ids }, readItems) : undefined;
      return answer?.ok ? sign(answer.data) : [];
    },
  };
}

export const channelEmojiService = createChannelEmojiService(serviceBackend);
