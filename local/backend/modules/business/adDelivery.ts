import type { PlannedAd } from '#business/ads/plannedAd.ts';
import { countDays } from '#business/campaigns/campaign.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, int, json, table, text, uuid } from '../../core/schema.ts';
import { registrations } from '../account/registrationTickets.ts';
import { profiles } from '../people/profiles.ts';
import {
  admitReader,
  business_ad_campaigns,
  type CampaignRow,
  findCampaign,
  listPictures,
  ofCampaigns,
} from './adCampaigns.ts';

/** How often an ad was seen on one day. Nobody can tell by whom. */
export const business_ad_days = table({
  campaign_id: uuid.pk.refs('business_ad_campaigns', 'cascade'),
  /** Such as 2026-05-11. */
  day: text.pk,
  impressions: int.default(0),
  /** Of these, how many watched for as long as everybody has to. */
  watched: int.default(0),
});

const today = () => currentTime().slice(0, 10);

/** What may be shown today to those who understand this language. */
export const listRunningCampaigns = (db: Database, language: string | null): CampaignRow[] =>
  db(business_ad_campaigns)
    .where({ status: 'approved' })
    .filter(
      ({ draft: { startDate, endDate, audience } }) =>
        startDate <= today() && endDate >= today() && (audience.language ?? language) === language,
    );

/** Whether somebody lives where the business looks for people. */
export function isMeantFor(db: Database, campaign_id: string, user_id: string): boolean {
  const country = db(business_ad_campaigns).get(campaign_id)?.draft.audience.country;
  return !country || db(registrations).find({ user_id })?.country === country;
}

/** What viewers read and see of it. */
export function describeAd(db: Database, campaign_id: string): PlannedAd {
  const { organization_id, draft } = db(business_ad_campaigns).get(campaign_id)!;
  const { headline, body, mediaAssetId } = draft.creative;
  const picture = listPictures(db, organization_id).find(({ id }) => id === mediaAssetId)?.preview ?? null;
  return { headline, body, picture };
}

export function countView(db: Database, campaign_id: string, what: 'impressions' | 'watched'): void {
  const place = { campaign_id, day: today() };
  const known = db(business_ad_days).find(place) ?? db(business_ad_days).insert(place);
  db(business_ad_days).update(place, { [what]: known[what] + 1 });
}

/** Days with fewer could give away who it was. */
const fewest = 100;

export const get_business_ad_campaign_report = rpc({ ...ofCampaigns, target_campaign_id: uuid }, (ctx, args) => {
  admitReader(ctx, args);
  const { id: campaign_id, draft } = findCampaign(ctx.db, args);
  const days = ctx.db(business_ad_days).where({ campaign_id });
  const sum = (what: 'impressions' | 'watched') => days.reduce((all, day) => all + day[what], 0);
  const isSmall = sum('impressions') < fewest;
  const daily = Array.from({ length: countDays(draft) }, (_, number) =>
    new Date(Date.parse(draft.startDate) + number * 86_400_000).toISOString().slice(0, 10),
  )
    .filter(date => date <= today())
    .map(date => ({ date, impressions: days.find(({ day }) => day === date)?.impressions ?? 0 }));
  return {
    ...{ impressions: sum('impressions'), eligibleImpressions: sum('watched'), clicks: null, ctrBps: null },
    ...{ daily: isSmall ? [] : daily, privacyState: isSmall ? 'below_threshold' : 'shown' },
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
