import { type AdFrequencyMode, adFrequencies } from '#business/ads/inStreamAds.ts';
import type { Database } from '../../core/database.ts';
import { every, rpc } from '../../core/module.ts';
import { currentTime, oneOf, table, uuid } from '../../core/schema.ts';
import { live_ad_breaks, startAdBreak } from './ads.ts';
import { community_live_screen_sessions, type LiveShare, listActive } from './shares.ts';
import { live_viewers } from './viewers.ts';

/** How often ads interrupt somebody's streams. Without a row, never. */
export const creator_ad_preferences = table(
  { creator_id: uuid.pk.refs('profiles', 'cascade').own.beyond, frequency_mode: oneOf(...adFrequencies) },
  {
    read: (choice, who) => choice.creator_id === who.uid,
    insert: (choice, who) => choice.creator_id === who.uid,
    update: (choice, who) => choice.creator_id === who.uid,
  },
);

const hour = 3_600_000;
/** Those that come by themselves. */
const breaksAnHour: Record<AdFrequencyMode, number> = { OFF: 0, MANUAL_ONLY: 0, ONE_PER_HOUR: 1, TWO_PER_HOUR: 2 };

const frequencyOf = (db: Database, { broadcaster_user_id }: LiveShare): AdFrequencyMode =>
  db(creator_ad_preferences).get(broadcaster_user_id)?.frequency_mode ?? 'OFF';

const countBreaks = (db: Database, { id: session_id }: LiveShare, within: number): number =>
  db(live_ad_breaks).where(one => one.session_id === session_id && Date.parse(one.started_at) > Date.now() - within)
    .length;

/** Nobody sees an ad right after a stream has begun. */
function isBreakDue(db: Database, share: LiveShare): boolean {
  const pause = hour / breaksAnHour[frequencyOf(db, share)];
  return Date.parse(share.started_at) < Date.now() - pause && countBreaks(db, share, pause) === 0;
}

/** While somebody watches, ads come as often as the broadcaster wants. */
export const runAdBreaks = every(30_000, ({ db }) =>
  db.transaction(() => {
    const isWatched = ({ id: session_id }: LiveShare) =>
      db(live_viewers).has(viewer => viewer.session_id === session_id && viewer.seen_at <= currentTime());
    for (const share of listActive(db)) if (isWatched(share) && isBreakDue(db, share)) startAdBreak(db, share.id);
  }),
);

/** Nothing is earned here, as no money moves: the breaks are counted. */
export const read_my_live_ad_revenue = rpc({}, ({ db, me }) => {
  const own = db(community_live_screen_sessions).where({ broadcaster_user_id: me });
  const rows = own.flatMap(({ id, title: label }) => {
    const breaks = db(live_ad_breaks).where({ session_id: id }).length;
    return breaks ? [{ id, label, breaks, netMinor: 0, creatorMinor: 0 }] : [];
  });
  return { breaks: rows.reduce((sum, row) => sum + row.breaks, 0), creatorMinor: 0, pendingMinor: 0, rows };
});
