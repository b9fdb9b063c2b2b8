import { wordsOf } from '#chat/text/wordsOf.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { bool, currentTime, fail, int, list, type RowOf, time, uuid } from '../../core/schema.ts';
import { communities, community_members } from '../communities/communities.ts';
import { isByRequest } from '../communities/joining.ts';
import { acceptsDirectMessagesFrom, sharesReadReceipts } from '../people/privacy.ts';
import { profiles, profileToward } from '../people/profiles.ts';
import { areApart, areFriends, sharedCommunities } from '../people/relations.ts';
import { direct_conversation_participants, direct_conversations, direct_messages, takesPart } from './conversations.ts';
import { peerOf } from './messages.ts';

export const list_direct_conversations = rpc({ result_limit: int.default(50) }, ({ db, me }, args) =>
  db(direct_conversation_participants)
    .where({ user_id: me })
    .map(own => summaryFor(db, own))
    .filter(summary => summary !== undefined)
    .sort((one, other) => (one.updated_at < other.updated_at ? 1 : -1))
    .slice(0, args.result_limit),
);

function summaryFor(db: Database, own: RowOf<(typeof direct_conversation_participants)['columns']>) {
  const { conversation_id, user_id } = own;
  const profile = profileToward(db, peerOf(db, conversation_id, user_id)?.user_id ?? '', user_id);
  const conversation = db(direct_conversations).get(conversation_id);
  if (!profile || !conversation) return undefined;
  const newest = db(direct_messages).page({ conversation_id }, { orderBy: 'created_at', descending: true, limit: 100 });
  const last = newest.find(message => !message.deleted_at);
  const isUnread = (message: (typeof newest)[number]) =>
    message.author_id !== user_id && !message.deleted_at && message.created_at > (own.last_read_at ?? '');
  return {
    id: conversation_id,
    participant_user_id: profile.id,
    participant_name: profile.display_name,
    participant_username: profile.username,
    participant_status: profile.status,
    participant_status_text: profile.status_text,
    last_message_preview: last ? wordsOf(last.body) : '',
    updated_at: conversation.updated_at,
    unread_count: newest.filter(isUnread).length,
  };
}

const mostInCircle = 50;

/** Whether the two share a small community that people enter only by an invitation or after asking. */
const areInCircle = (db: Database, one: string, other: string): boolean =>
  sharedCommunities(db, one, other).some(community_id => {
    const community = db(communities).get(community_id);
    const isClosed = community && (community.visibility !== 'public' || isByRequest(community));
    return isClosed && db(community_members).where({ community_id }).length <= mostInCircle;
  });

/** A conversation between two people who have none yet. Strangers may write; what they send waits as a request. */
export function openConversation(db: Database, from: string, to: string, id?: string): string {
  const { id: conversation_id } = db(direct_conversations).insert({ id });
  const acceptance_state = areFriends(db, from, to) || areInCircle(db, from, to) ? 'accepted' : 'pending';
  db(direct_conversation_participants).insert({ conversation_id, user_id: from });
  db(direct_conversation_participants).insert({ conversation_id, user_id: to, acceptance_state });
  return conversation_id;
}

export const create_direct_conversation = rpc({ other_user_id: uuid }, ({ db, me }, { other_user_id: them }) => {
  const mine = db(direct_conversation_participants).where({ user_id: me });
  const existing = mine.find(({ conversation_id }) => takesPart(db, conversation_id, them));
  if (them === me || !db(profiles).get(them)) fail('DM_RECIPIENT_NOT_FOUND');
  if (areApart(db, them, me)) fail('direct messages blocked', '42501');
  if (!acceptsDirectMessagesFrom(db, them, me)) fail('DM_PRIVACY_DENIED', '42501');
  return existing?.conversation_id ?? openConversation(db, me, them);
});

export const list_direct_read_receipts = rpc({ target_conversation_ids: list(uuid) }, ({ db, me }, args) =>
  args.target_conversation_ids.flatMap(conversation_id => {
    const peer = takesPart(db, conversation_id, me) && peerOf(db, conversation_id, me);
    if (!peer || peer.acceptance_state === 'pending' || !sharesReadReceipts(db, peer.user_id)) return [];
    const { last_read_at, last_read_message_id } = peer;
    return [{ conversation_id, last_read_at, last_read_message_id }];
  }),
);

type Settings = Partial<RowOf<(typeof direct_conversation_participants)['columns']>>;
function change({ db, me }: Ctx, conversation_id: string, settings: Settings): boolean {
  return db(direct_conversation_participants).update({ conversation_id, user_id: me }, settings).length > 0;
}

const conversation = { target_conversation_id: uuid };

export const mark_direct_conversation_read = rpc(conversation, (ctx, { target_conversation_id: conversation_id }) => {
  const [last] = ctx
    .db(direct_messages)
    .page({ conversation_id }, { orderBy: 'created_at', descending: true, limit: 1 });
  return change(ctx, conversation_id, { last_read_at: currentTime(), last_read_message_id: last?.id ?? null });
});
export const mark_direct_conversation_read_to = rpc({ ...conversation, target_message_id: uuid }, (ctx, args) => {
  const conversation_id = args.target_conversation_id;
  const message = ctx.db(direct_messages).find({ id: args.target_message_id, conversation_id });
  const own = ctx.db(direct_conversation_participants).find({ conversation_id, user_id: ctx.me });
  if (!message || !own) return false;
  if ((own.last_read_at ?? '') >= message.created_at) return true;
  return change(ctx, conversation_id, { last_read_at: message.created_at, last_read_message_id: message.id });
});
export const set_direct_conversation_muted = rpc({ ...conversation, target_muted_until: time.null }, (ctx, args) =>
  change(ctx, args.target_conversation_id, { muted_until: args.target_muted_until }),
);
export const set_direct_conversation_pinned = rpc({ ...conversation, target_pinned: bool }, (ctx, args) =>
  change(ctx, args.target_conversation_id, { pinned_at: args.target_pinned ? currentTime() : null }),
);
export const set_direct_conversation_archived = rpc({ ...conversation, target_archived: bool }, (ctx, args) =>
  change(ctx, args.target_conversation_id, { archived_at: args.target_archived ? currentTime() : null }),
);
export const accept_direct_message_request = rpc(conversation, (ctx, args) =>
  change(ctx, args.target_conversation_id, { acceptance_state: 'accepted', archived_at: null }),
);
