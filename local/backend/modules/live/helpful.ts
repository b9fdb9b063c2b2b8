import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { now, table, uuid } from '../../core/schema.ts';
import { community_live_screen_sessions, isOver, type LiveShare, mayWatch } from './shares.ts';

/** Who found a stream helpful, once it was over. */
export const live_helpful_votes = table({
  broadcast_id: uuid.pk.refs('community_live_screen_sessions', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  voted_at: now,
});

const votesFor = (db: Database, broadcast_id: string): number => db(live_helpful_votes).where({ broadcast_id }).length;

const isEligible = (db: Database, share: LiveShare | undefined, me: string): share is LiveShare =>
  share !== undefined && isOver(share) && share.broadcaster_user_id !== me && mayWatch(db, share, me);

/** The ten that helped most, of those from which one can learn. */
export const list_helpful_live_selections_v1 = rpc({}, ({ db, me }) =>
  db(community_live_screen_sessions)
    .where({ category: 'education' })
    .filter(share => isOver(share) && mayWatch(db, share, me) && votesFor(db, share.id) > 0)
    .sort((one, other) => votesFor(db, other.id) - votesFor(db, one.id))
    .slice(0, 10)
    .map(({ id: broadcastId, title, ended_at: endedAt, category }, place) => ({
      broadcastId,
      title,
      endedAt,
      category,
      rank: place + 1,
    })),
);

const target = { p_broadcast_id: uuid };

export const get_live_helpful_vote_status_v1 = rpc(target, ({ db, me: user_id }, { p_broadcast_id: broadcast_id }) => ({
  voted: db(live_helpful_votes).has({ broadcast_id, user_id }),
  eligible: isEligible(db, db(community_live_screen_sessions).get(broadcast_id), user_id),
}));

export const vote_live_helpful_v1 = rpc(target, ({ db, me: user_id }, { p_broadcast_id: broadcast_id }) => {
  const voted = isEligible(db, db(community_live_screen_sessions).get(broadcast_id), user_id);
  if (voted) db(live_helpful_votes).upsert({ broadcast_id, user_id });
  return { ok: voted, voted };
});
