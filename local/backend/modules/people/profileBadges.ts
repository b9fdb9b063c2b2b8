import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, int, list, now, table, text, uuid } from '../../core/schema.ts';
import { describeBadge, earnable } from './badgeCatalogue.ts';
import { mayViewProfile } from './privacy.ts';
import { touchProfile } from './profiles.ts';

const person = uuid.refs('profiles', 'cascade');
const mostPinned = 3;

/** What somebody was given. Plans have their own name as an id. */
export const profile_badges = table({
  user_id: person.pk,
  id: text.default(() => crypto.randomUUID()).pk,
  badge_code: text,
  awarded_at: now,
  period_key: text.null,
  prestige_count: int.default(1),
  visible: bool.default(true),
});

/** How somebody shows them. Without a choice of their own the newest ones stand beside the name. */
export const badge_presentations = table({
  user_id: person.pk,
  show_badges: bool.default(true),
  showcase: list(text).null,
  revision: int.default(0),
});

const presentationOf = (db: Database, user_id: string) =>
  db(badge_presentations).get(user_id) ?? { user_id, show_badges: true, showcase: null, revision: 0 };

const badgesOf = (db: Database, user_id: string) =>
  db(profile_badges)
    .where({ user_id })
    .sort((one, other) => other.awarded_at.localeCompare(one.awarded_at));

function showcaseOf(db: Database, user: string) {
  const shown = badgesOf(db, user).filter(({ visible }) => visible);
  const { showcase } = presentationOf(db, user);
  if (!showcase) return shown.slice(0, mostPinned);
  return showcase.flatMap(id => shown.find(badge => badge.id === id) ?? []);
}

const describe = ({
  badge_code,
  awarded_at,
  period_key,
  prestige_count,
  ...badge
}: ReturnType<typeof badgesOf>[0]) => ({
  id: badge.id,
  awardedAt: awarded_at,
  periodKey: period_key,
  prestigeCount: prestige_count,
  visible: badge.visible,
  pinnable: true,
  catalog: describeBadge(badge_code),
});

function badgeSet(db: Database, user: string, viewer: string) {
  if (!mayViewProfile(db, user, viewer)) return { ok: false, code: 'BADGE_UNAVAILABLE' };
  const own = user === viewer;
  const { show_badges: showBadges, revision } = presentationOf(db, user);
  const isShown = own || showBadges;
  const badges = badgesOf(db, user);
  const codes = new Set(badges.map(({ badge_code }) => badge_code));
  return {
    ok: true,
    own,
    showBadges,
    ...(own && { revision }),
    badges: isShown ? badges.filter(({ visible }) => own || visible).map(describe) : [],
    showcase: isShown ? showcaseOf(db, user).map(describe) : [],
    available: own ? earnable.filter(code => !codes.has(code)).map(describeBadge) : [],
  };
}

/** Stores a choice, unless another window has made one since. */
function present(db: Database, user: string, changes: object, expected = presentationOf(db, user).revision) {
  const stored = presentationOf(db, user);
  if (stored.revision !== expected) return { ok: false, code: 'STALE_REVISION' };
  db(badge_presentations).upsert({ ...stored, ...changes, revision: expected + 1 });
  touchProfile(db, user);
  return badgeSet(db, user, user);
}

export const read_profile_badges_v1 = rpc({ p_user_id: uuid }, ({ db, me }, args) => badgeSet(db, args.p_user_id, me));

export const update_my_badge_showcase_v1 = rpc(
  { p_badge_ids: list(text).null, p_expected_revision: int },
  ({ db, me }, { p_badge_ids: showcase, p_expected_revision }) => {
    if (showcase && showcase.length > mostPinned) return { ok: false, code: 'SHOWCASE_FULL' };
    const isShown = (id: string) => db(profile_badges).has({ user_id: me, id, visible: true });
    if (showcase && !(showcase.every(isShown) && new Set(showcase).size === showcase.length)) {
      return { ok: false, code: 'BADGE_UNAVAILABLE' };
    }
    return present(db, me, { showcase }, p_expected_revision);
  },
);

export const set_my_badge_visibility_v1 = rpc(
  { p_badge_id: text, p_visible: bool, p_expected_revision: int },
  ({ db, me: user_id }, { p_badge_id: id, p_visible: visible, p_expected_revision }) => {
    if (!db(profile_badges).has({ user_id, id })) return { ok: false, code: 'BADGE_UNAVAILABLE' };
    const answer = present(db, user_id, {}, p_expected_revision);
    if (!answer.ok) return answer;
    db(profile_badges).update({ user_id, id }, { visible });
    return badgeSet(db, user_id, user_id);
  },
);

export const set_my_profile_badges_visible_v1 = rpc({ p_visible: bool }, ({ db, me }, { p_visible: show_badges }) =>
  present(db, me, { show_badges }),
);

export const pin_my_profile_badge_v1 = rpc({ p_badge_id: text }, ({ db, me: user_id }, { p_badge_id: id }) => {
  if (!db(profile_badges).has({ user_id, id })) return { ok: false, code: 'BADGE_UNAVAILABLE' };
  const pinned = showcaseOf(db, user_id).map(badge => badge.id);
  if (!pinned.includes(id) && pinned.length >= mostPinned) return { ok: false, code: 'SHOWCASE_FULL' };
  db(profile_badges).update({ user_id, id }, { visible: true });
  return present(db, user_id, { showcase: [...new Set([...pinned, id])] });
});

/** Whoever hides a badge, or all of them, wants it to stand nowhere. */
export const showsBadge = (db: Database, user_id: string, badge_code: string): boolean =>
  presentationOf(db, user_id).show_badges && db(profile_badges).has({ user_id, badge_code, visible: true });

const plans = { honorary: 'RODOZOD', plan_pro: 'PRO', plan_plus: 'PLUS' } as const;

/** The plan that may stand beside somebody's name: whoever hides its badge doesn't want it there either. */
export function shownPlanOf(db: Database, user_id: string): 'RODOZOD' | 'PRO' | 'PLUS' | undefined {
  if (!presentationOf(db, user_id).show_badges) return undefined;
  const [, plan] = Object.entries(plans).find(([id]) => db(profile_badges).has({ user_id, id, visible: true })) ?? [];
  return plan;
}
