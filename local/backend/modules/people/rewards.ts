import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, id, json, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { notifications } from '../notifications/notifications.ts';
import { profile_badges } from './profileBadges.ts';

interface Effects {
  badgeKey: string;
  plan?: string;
  planMonths?: number;
  featuredDays?: number;
  prestigeCount?: number;
}

export const reward_grants = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  rule: text,
  period: text,
  awarded_at: now,
  badge_id: uuid.null,
  status: oneOf('granted', 'revoked').default('granted'),
  prestige: bool.default(false),
  effects: json<Effects>(),
  celebrated_at: time.null,
  system_told_at: time.null,
});
type Grant = Row<typeof reward_grants>;

export const reward_preferences = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  email: bool.default(true),
  system: bool.default(true),
  celebration: bool.default(true),
  timezone: text,
});

/** Gives somebody a reward and tells them of it. */
export function grantReward(db: Database, grant: Parameters<ReturnType<typeof grantsOf>['insert']>[0]): Grant {
  const given = grantsOf(db).insert(grant);
  const { user_id, badge_id: id, effects } = given;
  if (id) db(profile_badges).insert({ user_id, id, badge_code: effects.badgeKey, period_key: given.period });
  db(notifications).insert({
    recipient_id: given.user_id,
    notification_type: 'reward_granted',
    category: 'system',
    title: 'You won a reward',
    preview: given.rule,
    context_kind: 'reward',
    context_label: given.rule,
    source_event_id: `reward.granted:${given.id}`,
  });
  return given;
}
function grantsOf(db: Database) {
  return db(reward_grants);
}

const describe = ({ awarded_at: awardedAt, badge_id: badgeId, ...grant }: Grant) => ({ ...grant, awardedAt, badgeId });

/** The latest first. */
export const list_my_reward_history_v1 = rpc({}, ({ db, me: user_id }) =>
  db(reward_grants)
    .where({ user_id })
    .sort((one, other) => other.awarded_at.localeCompare(one.awarded_at))
    .map(describe),
);

export const read_my_reward_notifications_v1 = rpc({ p_grant_id: uuid.null }, ({ db, me: user_id }, { p_grant_id }) => {
  const selected = p_grant_id && db(reward_grants).find({ id: p_grant_id, user_id });
  const { email = true, system = true, celebration = true } = db(reward_preferences).get(user_id) ?? {};
  return {
    ok: true,
    pending: db(reward_grants).where({ user_id, status: 'granted', celebrated_at: null }).map(describe),
    selected: selected ? describe(selected) : null,
    preferences: { email, system, celebration },
  };
});

export const mark_my_reward_celebration_seen_v1 = rpc({ p_grant_id: uuid }, ({ db, me: user_id }, args) => {
  const unseen = { id: args.p_grant_id, user_id, celebrated_at: null };
  return db(reward_grants).update(unseen, { celebrated_at: currentTime() }).length > 0;
});

export const claim_my_reward_system_notifications_v1 = rpc({}, ({ db, me: user_id }) =>
  db(reward_grants)
    .update({ user_id, status: 'granted', system_told_at: null }, { system_told_at: currentTime() })
    .map(describe),
);

export const set_my_reward_notification_preferences_v1 = rpc(
  { p_timezone: text, p_email: bool.null, p_system: bool.null, p_celebration: bool.null },
  ({ db, me: user_id }, { p_timezone: timezone, ...args }) => {
    const { p_email: email, p_system: system, p_celebration: celebration } = args;
    const given = Object.entries({ email, system, celebration }).filter(([, value]) => value !== null);
    db(reward_preferences).upsert({
      ...db(reward_preferences).get(user_id),
      user_id,
      timezone,
      ...Object.fromEntries(given),
    });
    return true;
  },
);

export const mint_my_reward_share_v1 = rpc({ p_grant_id: uuid, p_locale: text }, ({ db, me: user_id }, args) => {
  const isOwn = db(reward_grants).has({ id: args.p_grant_id, user_id, status: 'granted' });
  const name = `${args.p_grant_id}-${args.p_locale}`.padEnd(43, '-').slice(0, 43);
  return isOwn ? { ok: true, path: `/odul-paylasim/${name}.png` } : { ok: false };
});
