import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, id, int, now, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { isAdult } from '../account/registrationTickets.ts';
import { countView } from '../business/adCounts.ts';
import { describeAd, isMeantFor, listRunningCampaigns } from '../business/adDelivery.ts';
import { business_profiles } from '../business/businesses.ts';
import { subscriptionOf } from '../creator/subscriptions.ts';
import { changeShare, community_live_screen_sessions, isOver, requireShare } from './shares.ts';

/** Ads that interrupt what viewers see, while the stream goes on. */
export const live_ad_breaks = table({
  id,
  session_id: uuid.refs('community_live_screen_sessions', 'cascade'),
  media_url: text,
  advertiser_name: text,
  /** Whose ad it is, if a business has planned it. */
  campaign_id: uuid.null.refs('business_ad_campaigns', 'set null'),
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

/** Whoever needs a break starts it. It shows the campaign that has waited longest, or the service's own ad. */
export function startAdBreak(db: Database, session_id: string, duration_ms = 15_000): Row<typeof live_ad_breaks> {
  const share = db(community_live_screen_sessions).need(session_id);
  const lastShown = ({ id: campaign_id }: { id: string }) =>
    db(live_ad_breaks)
      .where({ campaign_id })
      .map(({ started_at }) => started_at)
      .sort()
      .at(-1) ?? '';
  const [campaign] = listRunningCampaigns(db, share.language_code).sort((one, other) =>
    lastShown(one) < lastShown(other) ? -1 : 1,
  );
  const started = db(live_ad_breaks).insert({
    session_id,
    duration_ms,
    campaign_id: campaign?.id ?? null,
    // Films are made by the hosted service; here there is one for all.
    media_url: '/live-ad-media/lighthouse.webm',
    advertiser_name: campaign ? db(business_profiles).need(campaign.organization_id).display_name : 'Lantern & Sons',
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
    if (current.campaign_id && !isMeantFor(db, current.campaign_id, user_id)) return { state: 'NONE' };
    const { id: adBreakId, duration_ms: durationMs, started_at: startedAtServer } = current;
    return {
      state: 'ACTIVE',
      liveSessionId: session_id,
      adBreakId,
      durationMs,
      startedAtServer,
      serverNow: currentTime(),
      skipAvailableAt: new Date(Date.parse(startedAtServer) + shortestView).toISOString(),
      creative: {
        mediaUrl: current.media_url,
        advertiserName: current.advertiser_name,
        planned: current.campaign_id && describeAd(db, current.campaign_id),
      },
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
    const isKnown = db(live_ad_events).has(
      event => event.break_id === break_id && event.user_id === user_id && isEnd(event.kind) === isEnd(kind),
    );
    db(live_ad_events).upsert({ break_id, user_id, kind });
    if (shown.campaign_id && !isKnown) countView(db, shown.campaign_id, isEnd(kind) ? 'watched' : 'impressions');
    return true;
  },
);
