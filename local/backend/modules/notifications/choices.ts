import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, fail, id, oneOf, table, uuid } from '../../core/schema.ts';
import {
  type Channel,
  type Community,
  canViewChannel,
  channels,
  communities,
  isMember,
} from '../communities/communities.ts';
import { announcement_channel_followers, followNews } from './newsFollowers.ts';

/** What somebody wants to hear of in a community, and in those of its channels where they chose anything. */
export const notification_choices = beyond(
  table(
    {
      id,
      user_id: uuid.refs('profiles', 'cascade'),
      community_id: uuid.refs('communities', 'cascade'),
      channel_id: uuid.null.refs('channels', 'cascade'),
      is_muted: bool.default(false),
      /** All messages, or those alone that call for the person. Without one a channel follows its community. */
      level: oneOf('all', 'mentions').null,
    },
    { read: (choice, who) => choice.user_id === who.uid },
  ),
);

/** Without it what people want to hear of is known to one device alone. */
export const choose_notifications = beyond(
  rpc(
    { target_place_id: uuid, next_muted: bool, next_level: oneOf('all', 'mentions').null },
    ({ db, me: user_id }, { target_place_id, next_muted: is_muted, next_level: level }) => {
      const channel = db(channels).get(target_place_id);
      const community_id = channel?.community_id ?? db(communities).get(target_place_id)?.id ?? fail('PLACE_NOT_FOUND');
      const place = { user_id, community_id, channel_id: channel?.id ?? null };
      const choice = { is_muted, level };
      if (!db(notification_choices).update(place, choice).length)
        db(notification_choices).insert({ ...place, ...choice });
    },
  ),
);

/** Whoever joins begins with what the community chose for new members, also when they come back. */
export function beginChoices(
  db: Database,
  { id: community_id, default_notification_level }: Community,
  user_id: string,
) {
  db(notification_choices).delete({ community_id, user_id });
  followNews(db, { community_id }, user_id);
  if (default_notification_level === 'mentions') return;
  const isMuted = default_notification_level === 'none';
  db(notification_choices).insert({ community_id, user_id, is_muted: isMuted, level: isMuted ? null : 'all' });
}

/** The members who hear of all that is written in a channel: news are followed, other channels chosen. */
export function listListeners(db: Database, channel: Channel): string[] {
  const { id: channel_id, community_id, type } = channel;
  const choices = Map.groupBy(db(notification_choices).where({ community_id }), ({ user_id }) => user_id);
  const isNews = type === 'announcement';
  const followers = () => db(announcement_channel_followers).where({ channel_id });
  const people = isNews ? followers().map(({ user_id }) => user_id) : [...choices.keys()];
  return people.filter(user => {
    const chosen = choices.get(user) ?? [];
    const general = chosen.find(choice => choice.channel_id === null);
    const own = chosen.find(choice => choice.channel_id === channel_id);
    const hearsAll = isNews || (own?.level ?? general?.level) === 'all';
    if (!hearsAll || own?.is_muted || general?.is_muted) return false;
    return isMember(db, community_id, user) && canViewChannel(db, channel, user);
  });
}
