import type { PlannedAd } from '#business/ads/plannedAd.ts';
import { type CampaignObstacle, countDays, needsStream } from '#business/campaigns/campaign.ts';
import { campaignReaders } from '#business/campaigns/campaignRoles.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, fail, json, now, table, uuid } from '../../core/schema.ts';
import { registrations } from '../account/registrationTickets.ts';
import { community_live_screen_sessions, isOver } from '../live/shares.ts';
import { profiles } from '../people/profiles.ts';
import {
  admitReader,
  business_ad_campaigns,
  type CampaignRow,
  findCampaign,
  listPictures,
  ofCampaigns,
} from './adCampaigns.ts';
import { business_ad_days, sumViews, today } from './adCounts.ts';
import { findPublicBusiness } from './businesses.ts';
import { findRole } from './teams.ts';

/** Whose ads somebody doesn't want to see. */
export const hidden_advertisers = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  organization_id: uuid.pk.refs('business_profiles', 'cascade'),
});

/** People who think that something is wrong with an ad. */
export const business_ad_reports = table({
  campaign_id: uuid.pk.refs('business_ad_campaigns', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  created_at: now,
  /** Operators have looked at it since. */
  is_answered: bool.default(false),
});

/** What keeps a campaign from running that lacks nothing itself. */
function listObstacles(db: Database, { organization_id, draft }: CampaignRow): readonly CampaignObstacle[] {
  const { mediaAssetId, liveSessionId } = draft.creative;
  const stream = liveSessionId && db(community_live_screen_sessions).get(liveSessionId);
  const hasEnded = needsStream(draft) && liveSessionId && (!stream || isOver(stream));
  return [
    ...(findPublicBusiness(db, { organization_id }) ? [] : (['ADVERTISER_NOT_PUBLIC'] as const)),
    ...(mediaAssetId && !findPicture(db, organization_id, mediaAssetId) ? (['MEDIA_NOT_SAFE'] as const) : []),
    ...(hasEnded ? (['STREAM_ENDED'] as const) : []),
  ];
}

const findPicture = (db: Database, organization_id: string, mediaAssetId: string | null) =>
  listPictures(db, organization_id).find(({ id }) => id === mediaAssetId)?.preview ?? null;

export const get_business_campaign_readiness = rpc({ target_campaign_id: uuid }, (ctx, { target_campaign_id: id }) => {
  const { db, me } = ctx;
  const campaign = db(business_ad_campaigns).get(id);
  const role = campaign && findRole(db, campaign.organization_id, me);
  if (!campaign || !campaignReaders.some(one => one === role)) return fail('NOT_FOUND', 'P0002');
  const reasons = listObstacles(db, campaign);
  return { state: 'AVAILABLE', status: reasons.length ? 'NOT_READY' : 'READY', reasons, adsGateEnabled: true };
});

/** What may be shown today to those who understand this language. */
export const listRunningCampaigns = (db: Database, language: string | null): CampaignRow[] =>
  db(business_ad_campaigns)
    .where({ status: 'approved' })
    .filter(
      ({ draft: { startDate, endDate, audience } }) =>
        startDate <= today() && endDate >= today() && (audience.language ?? language) === language,
    )
    .filter(campaign => listObstacles(db, campaign).length === 0);

/** Whether somebody lives where the business looks for people, and doesn't mind its ads. */
export function isMeantFor(db: Database, campaign_id: string, user_id: string): boolean {
  const { organization_id, draft } = db(business_ad_campaigns).need(campaign_id);
  const { country } = draft.audience;
  return (
    (!country || db(registrations).find({ user_id })?.country === country) &&
    !db(hidden_advertisers).has({ user_id, organization_id }) &&
    !db(business_ad_reports).has({ user_id, campaign_id })
  );
}

/** What viewers read and see of it. */
export function describeAd(db: Database, campaign_id: string): PlannedAd {
  const { organization_id, draft } = db(business_ad_campaigns).need(campaign_id);
  const { headline, body, mediaAssetId } = draft.creative;
  return { headline, body, picture: findPicture(db, organization_id, mediaAssetId) };
}

/** Days with fewer could give away who it was. */
const fewest = 100;

export const get_business_ad_campaign_report = rpc({ ...ofCampaigns, target_campaign_id: uuid }, (ctx, args) => {
  admitReader(ctx, args);
  const { id: campaign_id, draft } = findCampaign(ctx.db, args);
  const days = ctx.db(business_ad_days).where({ campaign_id });
  const sum = (what: 'impressions' | 'watched' | 'clicks') => sumViews(ctx.db, campaign_id, what);
  const isSmall = sum('impressions') < fewest;
  const daily = Array.from({ length: countDays(draft) }, (_, number) =>
    new Date(Date.parse(draft.startDate) + number * 86_400_000).toISOString().slice(0, 10),
  )
    .filter(date => date <= today())
    .map(date => ({ date, impressions: days.find(({ day }) => day === date)?.impressions ?? 0 }));
  return {
    impressions: sum('impressions'),
    eligibleImpressions: sum('watched'),
    clicks: sum('clicks'),
    ctrBps: sum('impressions') ? Math.round((sum('clicks') / sum('impressions')) * 10_000) : null,
    daily: isSmall ? [] : daily,
    privacyState: isSmall ? 'below_threshold' : 'shown',
  };
});

const fewestPeople = 1_000;

/** Where somebody lives is known only of those who have said so. */
export const estimate_business_ad_audience = rpc(
  { ...ofCampaigns, target_audience: json<{ readonly country?: string }>() },
  (ctx, args) => {
    admitReader(ctx, args);
    const { country } = args.target_audience;
    const count = country ? ctx.db(registrations).where({ country }).length : ctx.db(profiles).size;
    const lower = Math.floor(count / fewestPeople) * fewestPeople;
    return lower
      ? { state: 'range', lower, upper: lower + fewestPeople }
      : { state: 'below_threshold', lower: 0, upper: null };
  },
);
