import type { ChannelEmoji } from '#chat/emoji/channelEmojis.ts';
import { mostSignedPaths } from '#chat/files/attachmentSigning.ts';
import { createUrlResolver } from '#chat/files/resolveAttachmentUrls.ts';
import { createSignedUrlCache, type SignedUrlCache } from '#chat/files/signedUrlCache.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { inParts } from '#core/values/inParts.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { createSubscriptionCalls } from './subscriptionCalls.ts';
import { isTier, type SubscriptionTier } from './subscriptionPrices.ts';

export const channelEmojiBucket = 'channel-emojis';
/** In seconds. */
const lifetime = 120;
/** An address is given out again only while a picture has time to load from it. */
const reuse = lifetime / 2;
const mostAtOnce = 48;

const states = ['uploading', 'pending', 'approved', 'disabled', 'deleted'] as const;

export interface ChannelEmojiRecord extends ChannelEmoji {
  readonly path: string;
  /** Whoever pays at least for this one may write it. */
  readonly tier: SubscriptionTier;
  readonly state: (typeof states)[number];
}

/** As it stands in texts. */
const writable = /^[a-z\d_]{2,32}$/;

const readItem = (item: unknown): item is ChannelEmojiRecord =>
  isRecord(item) &&
  isUuid(item.id) &&
  isTier(item.tier) &&
  states.some(state => state === item.state) &&
  writable.test(String(item.name)) &&
  String(item.path).startsWith(`${item.publisherId}/${item.id}.`);

/** Leaves out what isn't whole, and what lies elsewhere than it should. */
export const readEmojis = ({ items }: Readonly<Record<string, unknown>>): ChannelEmojiRecord[] =>
  (Array.isArray(items) ? items : []).filter(readItem);

/** With their pictures, as far as there are any. */
export async function signEmojis(
  getClient: ServiceBackend['getClient'],
  emojis: readonly ChannelEmojiRecord[],
  known = createSignedUrlCache(),
): Promise<readonly ChannelEmojiRecord[]> {
  const client = getClient();
  const resolve = createUrlResolver(known, channelEmojiBucket, { lifetime, reuse });
  const paths = emojis.filter(({ state }) => state !== 'uploading' && state !== 'deleted').map(({ path }) => path);
  const found = client ? await Promise.all(inParts(paths, mostSignedPaths).map(part => resolve(client, part))) : [];
  const addresses = new Map(found.flatMap(part => [...part]));
  return emojis.map(emoji => ({ ...emoji, imageUrl: addresses.get(emoji.path) }));
}

/** The emojis of paid channels. Whatever can't be read counts as none. */
export function createChannelEmojiService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const call = createSubscriptionCalls({ getClient });

  return {
    /** Those that the person may write now. */
    async list(known?: SignedUrlCache): Promise<readonly ChannelEmoji[]> {
      const answer = await call('list_my_channel_emojis_v1', { p_context: 'picker' }, readEmojis);
      return answer.ok ? signEmojis(getClient, answer.data, known) : [];
    },
    /** Those that stand in texts. */
    async assets(ids: readonly string[]): Promise<readonly ChannelEmoji[]> {
      const p_ids = [...new Set(ids)].filter(isUuid).slice(0, mostAtOnce);
      const answer = p_ids.length ? await call('read_channel_emoji_assets_v1', { p_ids }, readEmojis) : undefined;
      return answer?.ok ? signEmojis(getClient, answer.data) : [];
    },
  };
}

export const channelEmojiService = createChannelEmojiService(serviceBackend);
