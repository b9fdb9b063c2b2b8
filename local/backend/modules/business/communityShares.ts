import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { rpc } from '../../core/module.ts';
import { fail, json, text, time, uuid } from '../../core/schema.ts';
import { unchecked_accounts } from '../account/eligibility.ts';
import { isReadable, type Message, messages } from '../chat/messages.ts';
import { postMessage } from '../chat/sending.ts';
import { canSendIn, channels, communities, communitiesOf } from '../communities/communities.ts';
import { profiles } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { countOrganic } from './organicMetrics.ts';
import { business_products } from './products.ts';
import { cutPage } from './replies.ts';
import {
  answerShared,
  answerSharer,
  channel_message_products,
  describeShared,
  readNote,
  readSearch,
  requireSame,
  wantedMessages,
  wantedPlaces,
} from './sharedProducts.ts';
import { findShown, shownColumn } from './shownProducts.ts';
import { asked, checkSession } from './teams.ts';

/** The text channels in which somebody may write, in the order of their communities. */
export const list_business_product_community_targets_v1 = rpc({ target: shownColumn, ...wantedPlaces }, (ctx, args) => {
  const { db, me } = ctx;
  checkSession(ctx, args);
  if (db(unchecked_accounts).has({ user_id: me })) fail('COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED');
  const query = readSearch(args);
  const words = toPlainLetters(query.replace(/^#/, ''));
  const all = communitiesOf(db, me).flatMap(community_id => {
    const { id, name } = db(communities).need(community_id);
    return db(channels)
      .where({ community_id, type: 'text' })
      .filter(channel => canSendIn(db, channel, me))
      .sort((one, other) => one.position - other.position)
      .filter(channel => [name, channel.name].some(one => toPlainLetters(one).includes(words)))
      .map(channel => ({
        sourceType: 'community_message',
        community: { id, name },
        channel: { id: channel.id, name: channel.name, type: channel.type },
      }));
  });
  const { items, nextCursor, snapshotDigest } = cutPage(all, args.target_cursor, args.target_limit);
  return answerSharer(ctx, { query, sourceDigest: snapshotDigest, nextCursor, items });
});

const describeSource = (message: Message) => ({
  sourceType: 'community_message',
  messageId: message.id,
  communityId: message.community_id,
  channelId: message.channel_id,
  createdAt: message.created_at,
  editedAt: message.edited_at,
  threadId: message.thread_id,
  replyToMessageId: message.reply_to_message_id,
  webhookId: message.webhook_id,
});

export const send_business_product_community_message_v1 = rpc(
  {
    target: shownColumn,
    target_community_id: uuid,
    target_channel_id: uuid,
    target_note: text,
    target_request_id: uuid,
    ...asked,
  },
  (ctx, args) => {
    const { db, me: author_id } = ctx;
    checkSession(ctx, args);
    const body = readNote(args.target_note);
    const { target, target_community_id: community_id, target_channel_id: id, target_request_id: requestId } = args;
    if (db(unchecked_accounts).has({ user_id: author_id })) fail('COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED');
    const channel = db(channels).find({ id, community_id, type: 'text' });
    if (!channel || !canSendIn(db, channel, author_id)) return fail('COMMUNITY_SEND_FORBIDDEN', '42501');
    const isRepeat = db(messages).has({ author_id, client_message_id: requestId });
    if (!isRepeat) {
      const { allow_sharing, organization_id } = findShown(ctx, target).business;
      if (!allow_sharing) fail('PRODUCT_SHARING_OFF');
      countOrganic(db, organization_id, 'shares', 'community');
    }
    const message = postMessage(db, author_id, channel, { body, client_message_id: requestId, mayBeWordless: true });
    const shared = isRepeat
      ? requireSame(db(channel_message_products).get(message.id), target, true)
      : db(channel_message_products).insert({ message_id: message.id, target, product_id: target.productId });
    const reference = describeShared(db, shared);
    return answerSharer(ctx, {
      requestId,
      replayed: isRepeat,
      source: { ...describeSource(message), state: message.deleted_at ? 'deleted' : 'present' },
      reference: message.deleted_at ? { ...reference, product: null } : reference,
    });
  },
);

export const get_business_product_community_references_v1 = rpc(wantedMessages, (ctx, args) =>
  answerShared(ctx, args, id => {
    const isThere = isReadable(ctx.db, id, ctx.me) && !ctx.db(messages).get(id)?.deleted_at;
    return isThere ? ctx.db(channel_message_products).get(id) : undefined;
  }),
);

const wish = {
  target_product_id: uuid,
  target_current_revision_id: uuid,
  target_community_id: uuid.null,
  target_created_after: time.null,
  target_cursor: text.null,
  target_limit: json<number>(),
  ...asked,
};

/** Where a product was shared, as far as somebody may read there. Secret communities are never named. */
export const list_business_product_community_shares_v1 = rpc(wish, (ctx, args) => {
  const { db, me } = ctx;
  checkSession(ctx, args);
  const { target_product_id: productId, target_current_revision_id: currentRevisionId } = args;
  const { target_community_id: communityId, target_created_after: createdAfter } = args;
  const published = db(business_products).get(productId)?.published_revision_id;
  if (!published) return null;
  if (published !== currentRevisionId) fail('REVISION_CONFLICT');

  const all = db(channel_message_products)
    .where({ product_id: productId })
    .flatMap(shared => ({ shared, message: db(messages).need(shared.message_id) }))
    .filter(({ message }) => {
      const { visibility } = db(communities).need(message.community_id);
      const isWanted = (communityId ?? message.community_id) === message.community_id;
      const isOpen = visibility !== 'secret' && !message.deleted_at && isReadable(db, message.id, me);
      const isLater = message.created_at > (createdAfter ?? '');
      return isWanted && isOpen && isLater && !areApart(db, me, message.author_id);
    })
    .sort((one, other) => other.message.created_at.localeCompare(one.message.created_at));
  const state = all.map(({ message }) => [message.id, message.edited_at]);
  const { items, nextCursor, snapshotDigest } = cutPage(all, args.target_cursor, args.target_limit, state);
  return answerSharer(ctx, {
    productId,
    currentRevisionId,
    scope: 'viewer_visible_non_secret',
    filter: { communityId, createdAfter },
    counts: {
      posts: String(all.length),
      communities: String(new Set(all.map(({ message }) => message.community_id)).size),
    },
    sourceDigest: snapshotDigest,
    nextCursor,
    items: items.map(({ shared, message }) => {
      const { id, name } = db(communities).need(message.community_id);
      const channel = db(channels).need(message.channel_id);
      const { display_name: displayName, username } = db(profiles).need(message.author_id);
      return {
        source: describeSource(message),
        body: message.body,
        reference: describeShared(db, shared),
        community: { id, name },
        channel: { id: channel.id, name: channel.name, type: channel.type },
        author: { state: 'visible', userId: message.author_id, displayName, username },
        media: { state: 'not_supplied', items: [] },
      };
    }),
  });
});
