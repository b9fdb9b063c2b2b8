import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, list, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { canViewChannel, channels, community_members, isMember } from '../communities/communities.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { nameOf, profiles } from '../people/profiles.ts';
import { areApart, areFriends, friendsOf, user_follows } from '../people/relations.ts';
import { type Message, placeOf } from './messages.ts';

/** Who is named in what; the home feed reads it. */
export const content_mentions = table(
  {
    mentioned_user_id: uuid.pk.refs('profiles', 'cascade'),
    source_id: uuid.pk.refs('messages', 'cascade'),
    channel_id: uuid.refs('channels', 'cascade'),
    created_at: now,
    updated_at: now,
  },
  { read: (mention, who) => mention.mentioned_user_id === who.uid },
);

const audiences = oneOf('everyone', 'following_friends', 'nobody');
export const mention_preferences = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  audience: audiences,
  in_app_desktop: bool,
  email: bool,
});

export const set_my_mention_notification_preferences_v1 = rpc(
  { next_audience: audiences, next_in_app_desktop: bool, next_email: bool },
  ({ db, me }, { next_audience: audience, next_in_app_desktop: in_app_desktop, next_email: email }) => {
    db(mention_preferences).upsert({ user_id: me, audience, in_app_desktop, email });
    return { ok: true };
  },
);

function wantsToKnow(db: Database, user: string, author: string): boolean {
  const wish = db(mention_preferences).get(user);
  if (!wish) return true;
  if (!wish.in_app_desktop) return false;
  if (wish.audience === 'everyone') return true;
  const knows = areFriends(db, user, author) || db(user_follows).has({ follower_id: user, followed_id: author });
  return wish.audience === 'following_friends' && knows;
}

/** Code and addresses name nobody. */
function handlesIn(body: string): string[] {
  const prose = body.replace(/```[\s\S]*?```|`[^`]*`|https?:\/\/\S+/g, ' ');
  const handles = prose.matchAll(/(?<![\w@.])@([a-z0-9](?:[a-z0-9._]*[a-z0-9_])?)/gi);
  return [...new Set([...handles].map(([, handle]) => handle!.toLowerCase()))];
}

/** "@everyone" and "@here" name all members. */
function namedIn(db: Database, body: string, community_id: string): string[] {
  const handles = handlesIn(body);
  if (handles.includes('everyone') || handles.includes('here')) {
    return db(community_members)
      .where({ community_id })
      .map(member => member.user_id);
  }
  return handles.flatMap(username => db(profiles).find({ username })?.id ?? []);
}

/** Brings the mentions of a new or edited message up to date and tells those who are named for the first time. */
export function recordMentions(db: Database, message: Message): void {
  const channel = db(channels).get(message.channel_id);
  const reached = channel
    ? namedIn(db, message.body, channel.community_id).filter(
        user =>
          user !== message.author_id && isMember(db, channel.community_id, user) && canViewChannel(db, channel, user),
      )
    : [];
  const mentions = db(content_mentions);
  for (const mention of mentions.where({ source_id: message.id })) {
    const { mentioned_user_id: recipient_id } = mention;
    if (reached.includes(recipient_id)) continue;
    mentions.delete(mention);
    db(notifications).update({ recipient_id, source_event_id: sourceOf(message) }, { deleted_at: currentTime() });
  }
  for (const user of reached) {
    if (mentions.has({ source_id: message.id, mentioned_user_id: user })) continue;
    const { id: source_id, channel_id, created_at } = message;
    mentions.insert({ mentioned_user_id: user, source_id, channel_id, created_at });
    if (!areApart(db, user, message.author_id) && wantsToKnow(db, user, message.author_id)) tell(db, message, user);
  }
}

const sourceOf = ({ id }: Message) => `mention:${id}`;

function tell(db: Database, message: Message, recipient_id: string): void {
  const author = nameOf(db, message.author_id);
  const place = placeOf(db, message);
  const excerpt = excerptOf(message.body);
  notify(db, {
    ...place,
    recipient_id,
    actor_id: message.author_id,
    notification_type: 'mention_received',
    category: 'mention',
    title: `${author} mentioned you`,
    preview: excerpt,
    source_event_id: sourceOf(message),
    created_at: message.created_at,
    safe_metadata: {
      actor_display_name: author,
      actor_user_id: message.author_id,
      excerpt,
      content_url: place.deep_link,
    },
  });
}

/** Friends first, then the others who can read the channel. */
export const search_mention_candidates_v1 = rpc(
  {
    prefix: text,
    target_community_id: uuid.null,
    target_channel_id: uuid.null,
    surface: oneOf('public', 'private', 'secret', 'dm'),
  },
  ({ db, me }, { prefix, target_community_id: community_id, target_channel_id }) => {
    const channel = target_channel_id ? db(channels).get(target_channel_id) : undefined;
    const friends = new Set(friendsOf(db, me));
    const members = community_id && isMember(db, community_id, me) ? db(community_members).where({ community_id }) : [];
    const people = new Set([...friends, ...members.map(member => member.user_id)]);
    const wanted = toPlainLetters(prefix.trim().replace(/^@/, ''));
    const begins = (name: string) => toPlainLetters(name).startsWith(wanted);
    return [...people]
      .flatMap(user => db(profiles).get(user) ?? [])
      .filter(({ username, display_name }) => begins(username) || display_name.split(' ').some(begins))
      .filter(
        ({ id: user }) => user !== me && !areApart(db, me, user) && (!channel || canViewChannel(db, channel, user)),
      )
      .map(({ id: user_id, username: handle, display_name }) => {
        return { user_id, handle, display_name, rank: friends.has(user_id) ? 1 : 2, note_code: null };
      })
      .sort((one, other) => one.rank - other.rank || one.handle.localeCompare(other.handle))
      .slice(0, 12);
  },
);

export const resolve_mention_handles_v1 = rpc({ raw_handles: list(text) }, ({ db }, { raw_handles }) =>
  raw_handles.slice(0, 50).flatMap(requested => {
    const profile = db(profiles).find({ username: requested.toLowerCase() });
    if (!profile) return [];
    const { id: user_id, username: handle, display_name } = profile;
    return [{ user_id, handle, display_name, account_state: 'ACTIVE', requested }];
  }),
);
