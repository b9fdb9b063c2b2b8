import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { rpc } from '../../core/module.ts';
import { text, uuid } from '../../core/schema.ts';
import {
  direct_conversation_participants,
  direct_conversations,
  direct_messages,
  takesPart,
} from '../direct/conversations.ts';
import { peerOf, postDirectMessage } from '../direct/messages.ts';
import { profiles } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import { cutPage } from './replies.ts';
import {
  answerShared,
  answerSharer,
  describeShared,
  direct_message_products,
  readNote,
  readSearch,
  requireSame,
  wantedMessages,
  wantedPlaces,
} from './sharedProducts.ts';
import { findShown, shownColumn } from './shownProducts.ts';
import { asked, checkSession } from './teams.ts';

/** The conversations in which both want to hear from each other, the latest first. */
export const list_business_product_message_recipients_v1 = rpc(wantedPlaces, (ctx, args) => {
  const { db, me: user_id } = ctx;
  checkSession(ctx, args);
  const query = readSearch(args);
  const words = toPlainLetters(query.replace(/^@/, ''));
  const all = db(direct_conversation_participants)
    .where({ user_id, acceptance_state: 'accepted' })
    .flatMap(({ conversation_id: conversationId }) => {
      const peer = peerOf(db, conversationId, user_id);
      const profile = peer?.acceptance_state === 'accepted' && db(profiles).get(peer.user_id);
      if (!profile || areApart(db, user_id, profile.id)) return [];
      const { display_name: displayName, username } = profile;
      const isFound = [displayName, username ?? ''].some(name => toPlainLetters(name).includes(words));
      const at = db(direct_conversations).need(conversationId).updated_at;
      return isFound ? { at, conversationId, peer: { displayName, username } } : [];
    })
    .sort((one, other) => other.at.localeCompare(one.at));
  const { items, nextCursor, snapshotDigest } = cutPage(all, args.target_cursor, args.target_limit);
  return answerSharer(ctx, {
    query,
    sourceDigest: snapshotDigest,
    nextCursor,
    items: items.map(({ conversationId, peer }) => ({ conversationId, peer })),
  });
});

export const send_business_product_message_v1 = rpc(
  {
    target: shownColumn,
    target_conversation_id: uuid,
    target_note: text,
    target_request_id: uuid,
    ...asked,
  },
  (ctx, args) => {
    const { db, me: author_id } = ctx;
    checkSession(ctx, args);
    const body = readNote(args.target_note);
    const { target, target_conversation_id: conversation_id, target_request_id: requestId } = args;
    const isRepeat = db(direct_messages).has({ author_id, client_message_id: requestId });
    if (!isRepeat) findShown(ctx, target);
    const draft = { conversation_id, body, client_message_id: requestId, mayBeWordless: true };
    const message = postDirectMessage(ctx, draft);
    const shared = isRepeat
      ? requireSame(db(direct_message_products).get(message.id), target, message.conversation_id === conversation_id)
      : db(direct_message_products).insert({ message_id: message.id, target, product_id: target.productId });
    const reference = describeShared(db, shared);
    const state = message.deleted_at ? 'deleted' : 'present';
    return answerSharer(ctx, {
      requestId,
      replayed: isRepeat,
      message: { id: message.id, conversationId: conversation_id, state },
      reference: message.deleted_at ? { ...reference, product: null } : reference,
    });
  },
);

export const get_business_product_message_references_v1 = rpc(wantedMessages, (ctx, args) =>
  answerShared(ctx, args, id => {
    const message = ctx.db(direct_messages).get(id);
    const isReadable = message && !message.deleted_at && takesPart(ctx.db, message.conversation_id, ctx.me);
    return isReadable ? ctx.db(direct_message_products).get(id) : undefined;
  }),
);
