import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, id, int, now, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { isAdult } from '../account/registrationTickets.ts';
import { subscriptionOf } from '../creator/subscriptions.ts';
import { changeShare, community_live_screen_sessions, isOver, requireShare } from './shares.ts';

/** Ads that interrupt what viewers see, while the stream goes on. */
export const live_ad_breaks = table({
  id,
  session_id: uuid.refs('community_live_screen_sessions', 'cascade'),
  media_url: text,
  advertiser_name: text,
  duration_ms: int,
  started_at: now,
});

const adEvent = oneOf('IMPRESSION', 'COMPLETE', 'SKIP');
export const live_ad_events = table({
  break_id: uuid.pk.refs('live_ad_breaks', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  kind: adEvent.pk,
  created_at: now,
});

/** Whoever supports a channel from this tier on sees none there. */
const tierWithoutAds = 2;
/** So long everybody watches. */
const shortestView = 5_000;

/** Whoever needs a break starts it. It shows the service's own ad, as campaigns aren't delivered yet. */
export function startAdBreak(db: Database, session_id: string, duration_ms = 15_000): Row<typeof live_ad_breaks> {
  const share = db(community_live_screen_sessions).need(session_id);
  const started = db(live_ad_breaks).insert({
    session_id,
    duration_ms,
    // Films are made by the hosted service; here there is one for all.
    media_url: '/live-ad-media/lighthouse.webm',
    advertiser_name: 'Lantern & Sons',
  });
  changeShare(db, share, { live_ad_revision: share.live_ad_revision + 1 });
  return started;
}

const sinceStart = ({ started_at }: Row<typeof live_ad_breaks>) => Date.now() - Date.parse(started_at);

export const read_my_live_instream_ad_projection = rpc(
  { target_session_id: uuid },
  ({ db, me: user_id }, { target_session_id: session_id }) => {
    const share = requireShare(db, session_id, user_id);
    const current = db(live_ad_breaks).find(one => one.session_id === session_id && sinceStart(one) < one.duration_ms);
    const hasEnded = (break_id: string) =>
      db(live_ad_events).has(event => event.break_id === break_id && event.user_id === user_id && isEnd(event.kind));
    const isSpared = (subscriptionOf(db, share.broadcaster_user_id, user_id)?.tier ?? 0) >= tierWithoutAds;
    const isOwn = share.broadcaster_user_id === user_id;
    if (!isAdult(db, user_id)) return { state: 'NONE' };
    if (!current || isOver(share) || isSpared || isOwn || hasEnded(current.id)) return { state: 'NONE' };
    const { id: adBreakId, duration_ms: durationMs, started_at: startedAtServer } = current;
    return {
      state: 'ACTIVE',
      liveSessionId: session_id,
      adBreakId,
      durationMs,
      startedAtServer,
      serverNow: currentTime(),
      skipAvailableAt: new Date(Date.parse(startedAtServer) + shortestView).toISOString(),
      creative: { mediaUrl: current.media_url, advertiserName: current.advertiser_name },
    };
  },
);

const isEnd = (kind: string) => kind !== 'IMPRESSION';

/** Answers whether it is recorded; told twice, it counts once. */
export const record_my_live_instream_ad_event = rpc(
  { target_session_id: uuid, target_break_id: uuid, kind: adEvent },
  ({ db, me: user_id }, { target_session_id: session_id, target_break_id: break_id, kind }) => {
    requireShare(db, session_id, user_id);
    const shown = db(live_ad_breaks).find({ id: break_id, session_id });
    const wasSeen = db(live_ad_events).has({ break_id, user_id, kind: 'IMPRESSION' });
    if (!shown || (isEnd(kind) && !wasSeen) || (kind === 'SKIP' && sinceStart(shown) < shortestView)) return false;
    db(live_ad_events).upsert({ break_id, user_id, kind });
    return true;
  },
);
