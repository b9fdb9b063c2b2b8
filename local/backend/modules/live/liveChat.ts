import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, id, int, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { canSendIn, channels, isMember, may } from '../communities/communities.ts';
import { mayWriteEmojisIn } from '../creator/channelEmojis.ts';
import { subscriptionOf } from '../creator/subscriptions.ts';
import { areApart } from '../people/relations.ts';
import {
  changeShare,
  community_live_screen_sessions,
  isOver,
  type LiveShare,
  mayWatch,
  requireShare,
} from './shares.ts';

/** Written through procedures only. A removed message keeps its row, so that all hear of it, but not its text. */
export const live_channel_chat_messages_v1 = table(
  {
    id,
    session_id: uuid.refs('community_live_screen_sessions', 'cascade'),
    community_id: uuid.refs('communities', 'cascade'),
    channel_id: uuid.refs('channels', 'cascade'),
    author_id: uuid.refs('profiles', 'cascade'),
    body: text,
    /** How the author supported the channel at that time. */
    badge_tier: int.null,
    badge_milestone: int.null,
    client_message_id: text.null,
    sequence: int,
    created_at: now,
    edited_at: time.null,
    deleted_at: time.null,
    reply_to_message_id: uuid.null,
    thread_id: uuid.null,
    webhook_id: uuid.null,
    webhook_name: text.null,
  },
  {
    unique: [['author_id', 'client_message_id']],
    read(message, who, db): boolean {
      const share = db(community_live_screen_sessions).get(message.session_id);
      return share !== undefined && mayWatch(db, share, who.uid) && !areApart(db, message.author_id, who.uid!);
    },
  },
);
export type LiveChatMessage = Row<typeof live_channel_chat_messages_v1>;

const longestBody = 2000;
const mostInASecond = 5;

/** These procedures answer a refusal instead of raising it. */
const refuse = (code: string) => ({ ok: false, code });

function isModerator(db: Database, share: LiveShare, user: string): boolean {
  const place = { community_id: share.community_id, channel: db(channels).need(share.channel_id) };
  const looksAfter = () => may(db, user, 'moderateMessages', place) || may(db, user, 'manageVoiceRoom', place);
  return user === share.broadcaster_user_id || looksAfter();
}

/** Guests of a public stream may write too; of the community only who may write in the channel. */
function mayWrite(db: Database, share: LiveShare, user: string): boolean {
  if (isOver(share)) return false;
  const isGuest = share.is_public && !isMember(db, share.community_id, user);
  return isGuest || canSendIn(db, db(channels).need(share.channel_id), user);
}

function settingsFor(db: Database, share: LiveShare, user: string) {
  const subscribersOnly = share.chat_mode === 'subscribers';
  const canModerate = isModerator(db, share, user);
  const isSubscriber = subscriptionOf(db, share.broadcaster_user_id, user) !== undefined;
  return {
    ok: true,
    publisherId: share.broadcaster_user_id,
    subscribersOnly,
    canModerate,
    isSubscriber,
    canSend: mayWrite(db, share, user) && (!subscribersOnly || canModerate || isSubscriber),
  };
}

/** Every open chat reads itself again. */
const tellAll = (db: Database, share: LiveShare, changes: Partial<LiveShare> = {}): LiveShare =>
  changeShare(db, share, { ...changes, channel_chat_revision: share.channel_chat_revision + 1 });

export const read_live_channel_chat_settings_v1 = rpc({ p_session_id: uuid }, ({ db, me }, { p_session_id }) =>
  settingsFor(db, requireShare(db, p_session_id, me), me),
);

export const set_live_channel_chat_subscribers_only_v1 = rpc(
  { p_session_id: uuid, p_enabled: bool },
  ({ db, me }, { p_session_id, p_enabled }) => {
    const share = requireShare(db, p_session_id, me);
    if (!isModerator(db, share, me)) return refuse('LIVE_FORBIDDEN');
    return settingsFor(db, tellAll(db, share, { chat_mode: p_enabled ? 'subscribers' : null }), me);
  },
);

export const send_live_channel_chat_message_v1 = rpc(
  { p_session_id: uuid, p_body: text, p_client_message_id: text },
  ({ db, me: author_id }, { p_session_id, p_body, p_client_message_id: client_message_id }) => {
    const share = requireShare(db, p_session_id, author_id);
    const stored = db(live_channel_chat_messages_v1).find({ author_id, client_message_id });
    if (stored) return { ok: true, message: stored };
    const { canSend, subscribersOnly } = settingsFor(db, share, author_id);
    const body = p_body.trim();
    if (!canSend) return refuse(subscribersOnly ? 'CHANNEL_SUBSCRIBERS_ONLY' : 'MESSAGE_SEND_FORBIDDEN');
    if (!body || body.length > longestBody) return refuse('VALIDATION_ERROR');
    if (!mayWriteEmojisIn(db, body, author_id)) return refuse('CHANNEL_EMOJI_LOCKED');
    const newest = { orderBy: 'sequence', descending: true } as const;
    const lately = db(live_channel_chat_messages_v1)
      .page({ session_id: share.id }, { ...newest, filter: row => row.author_id === author_id, limit: mostInASecond })
      .at(mostInASecond - 1);
    if (lately && Date.now() - Date.parse(lately.created_at) < 1000) return refuse('RATE_LIMITED');
    return { ok: true, message: addChatMessage(db, share, { author_id, body, client_message_id }) };
  },
);

export function addChatMessage(
  db: Database,
  { id: session_id, community_id, channel_id, broadcaster_user_id }: LiveShare,
  given: Pick<LiveChatMessage, 'author_id' | 'body'> & Partial<LiveChatMessage>,
): LiveChatMessage {
  const messages = db(live_channel_chat_messages_v1);
  const [last] = messages.page({ session_id }, { orderBy: 'sequence', descending: true, limit: 1 });
  const { tier, milestone } = subscriptionOf(db, broadcaster_user_id, given.author_id) ?? {};
  return messages.insert({
    session_id,
    community_id,
    channel_id,
    sequence: (last?.sequence ?? 0) + 1,
    badge_tier: tier ?? null,
    badge_milestone: milestone ?? null,
    ...given,
  });
}

export const remove_live_channel_chat_message_v1 = rpc(
  { p_session_id: uuid, p_message_id: uuid },
  ({ db, me }, { p_session_id, p_message_id }) => {
    const share = requireShare(db, p_session_id, me);
    if (!isModerator(db, share, me)) return refuse('LIVE_FORBIDDEN');
    const message = { id: p_message_id, session_id: share.id, deleted_at: null };
    const removed = db(live_channel_chat_messages_v1).update(message, { body: '', deleted_at: currentTime() });
    if (removed.length) tellAll(db, share);
    return { ok: true };
  },
);
