/*
 * Chooses the ad that a person sees in a place, keeps each choice as a delivery, and takes in what
 * came of it. A read either answers with an earlier delivery again or inserts a new one, and the
 * page sends its id back with an event. Both calls share the deliveries: whether one was seen, and
 * how old it is, decide about repeating it, about the daily limit and about which campaign comes
 * next.
 */
import { type PlacedAd, type Placement, placements } from '#business/ads/placedAd.ts';
import { needsStream } from '#business/campaigns/campaign.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, oneOf, type Row, table, time, uuid } from '../../core/schema.ts';
import { isAdult } from '../account/registrationTickets.ts';
import { user_settings } from '../core/settings.ts';
import { community_live_screen_sessions, mayWatch } from '../live/shares.ts';
import { business_ad_campaigns, type CampaignRow } from './adCampaigns.ts';
import { countView } from './adCounts.ts';
import { business_ad_reports, describeAd, hidden_advertisers, isMeantFor, listRunningCampaigns } from './adDelivery.ts';
import { business_profiles } from './businesses.ts';
import { describeDestination } from './productContent.ts';

/** Each time that an ad was chosen for somebody, and what came of it. */
export const business_ad_deliveries = table({
  id,
  campaign_id: uuid.refs('business_ad_campaigns', 'cascade'),
  user_id: uuid.refs('profiles', 'cascade'),
  placement: oneOf(...placements),
  created_at: now,
  seen_at: time.null,
  clicked_at: time.null,
});
type Delivery = Row<typeof business_ad_deliveries>;

/**
 * Counts deliveries made, seen or not. No number of them reaches infinity, so that place has no
 * limit.
 */
const mostADay: Record<Placement, number> = { feed: 3, live_now_discovery: Number.POSITIVE_INFINITY };
/** So long the same ad stays in its place, in milliseconds. */
const turn = 1_800_000;
const day = 86_400_000;
const isYoungerThan = (age: number) => (delivery: Delivery) => Date.now() - Date.parse(delivery.created_at) < age;

/** Not everybody may watch every stream. */
function canFollow(db: Database, { draft }: CampaignRow, user_id: string): boolean {
  // A stream that is gone makes the ad unfit instead of failing the whole read.
  const stream = db(community_live_screen_sessions).get(draft.creative.liveSessionId ?? '');
  return !needsStream(draft) || (stream !== undefined && mayWatch(db, stream, user_id));
}

/**
 * Reads the campaign as it is now, since the delivery keeps nothing of it but the id.
 */
function describeDelivery(db: Database, { id: deliveryId, campaign_id }: Delivery): PlacedAd {
  const { organization_id: businessAccountId, draft } = db(business_ad_campaigns).need(campaign_id);
  const { cta: callToAction, destinationUrl, liveSessionId } = draft.creative;
  const { country, language } = draft.audience;
  return {
    deliveryId,
    ...describeAd(db, campaign_id),
    callToAction,
    liveSessionId,
    whyThisAd: country || language ? 'GENERAL_MARKET' : 'NON_PERSONALIZED',
    advertiser: { businessAccountId, displayName: db(business_profiles).need(businessAccountId).display_name },
    destination: destinationUrl ? describeDestination(destinationUrl) : null,
  };
}

/** The ad that the person sees in this place, if there is one. What the page knows of them makes no difference. */
export const read_my_ad_delivery = rpc(
  { target_placement: oneOf(...placements) },
  ({ db, me: user_id }, { target_placement: placement }) => {
    const deliveries = db(business_ad_deliveries);
    // Newest first, which both searches below rely on to find the latest delivery.
    const earlier = deliveries
      .where({ user_id, placement })
      .sort((one, other) => (one.created_at < other.created_at ? 1 : -1));
    const campaigns = listRunningCampaigns(db, db(user_settings).get(user_id)?.preferred_locale ?? null).filter(
      campaign =>
        campaign.draft.placements.includes(placement) &&
        isMeantFor(db, campaign.id, user_id) &&
        canFollow(db, campaign, user_id),
    );
    // Searches the campaigns that still qualify, so an ad whose campaign has dropped out isn't
    // repeated, even within its turn.
    const last = earlier.find(({ campaign_id }) => campaigns.some(({ id }) => id === campaign_id));
    // An unseen ad stays however old it is. A seen one stays until half an hour after it was made:
    // made at 10:00 and seen at 10:20, it goes at 10:30. Repeating inserts nothing, so reloading
    // the page doesn't use up the daily limit.
    if (last && (!last.seen_at || isYoungerThan(turn)(last))) return { delivery: describeDelivery(db, last) };

    // The last 24 hours, not the calendar day.
    const isEnough = earlier.filter(isYoungerThan(day)).length >= mostADay[placement];
    // A campaign that this person never got here yields the empty string, which sorts before any
    // time, so new ones come first and then the one delivered longest ago.
    const lastSeen = ({ id }: CampaignRow) => earlier.find(({ campaign_id }) => campaign_id === id)?.created_at ?? '';
    const [next] = campaigns.sort((one, other) => (lastSeen(one) < lastSeen(other) ? -1 : 1));
    if (!next || isEnough || !isAdult(db, user_id)) return { delivery: null };
    return { delivery: describeDelivery(db, deliveries.insert({ campaign_id: next.id, user_id, placement })) };
  },
);

/** Told twice, it counts once. */
export const record_my_ad_delivery_event = rpc(
  { target_delivery_id: uuid, kind: oneOf('IMPRESSION', 'CLICK', 'HIDE', 'REPORT') },
  ({ db, me: user_id }, { target_delivery_id: id, kind }) => {
    // Searching with the user as well answers somebody else's delivery just like one that doesn't
    // exist.
    const { campaign_id, seen_at, clicked_at } =
      db(business_ad_deliveries).find({ id, user_id }) ?? fail('NOT_FOUND', 'P0002');
    const { organization_id } = db(business_ad_campaigns).need(campaign_id);
    // Hiding concerns the whole advertiser, reporting just this campaign. Neither marks the
    // delivery as seen.
    if (kind === 'HIDE') db(hidden_advertisers).upsert({ user_id, organization_id });
    if (kind === 'REPORT') db(business_ad_reports).upsert({ user_id, campaign_id });
    // Whoever clicks has seen it, even if the page couldn't say so.
    if (!seen_at && (kind === 'IMPRESSION' || kind === 'CLICK')) {
      countView(db, campaign_id, 'impressions');
      db(business_ad_deliveries).update({ id }, { seen_at: currentTime() });
    }
    // A click on an unseen ad thus counts one impression and one click; the same click again finds
    // both times set and counts nothing.
    if (!clicked_at && kind === 'CLICK') {
      countView(db, campaign_id, 'clicks');
      db(business_ad_deliveries).update({ id }, { clicked_at: currentTime() });
    }
    return true;
  },
);
