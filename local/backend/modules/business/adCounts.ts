import type { Database } from '../../core/database.ts';
import { currentTime, int, table, text, uuid } from '../../core/schema.ts';

/** How often an ad was seen and clicked on one day. Nobody can tell by whom. */
export const business_ad_days = table({
  campaign_id: uuid.pk.refs('business_ad_campaigns', 'cascade'),
  /** Such as 2026-05-11. */
  day: text.pk,
  impressions: int.default(0),
  /** Of these, how many watched for as long as everybody has to. */
  watched: int.default(0),
  clicks: int.default(0),
});
type Counted = 'impressions' | 'watched' | 'clicks';

export const today = () => currentTime().slice(0, 10);

export function countView(db: Database, campaign_id: string, what: Counted): void {
  const place = { campaign_id, day: today() };
  const known = db(business_ad_days).find(place) ?? db(business_ad_days).insert(place);
  db(business_ad_days).update(place, { [what]: known[what] + 1 });
}

export const sumViews = (db: Database, campaign_id: string, what: Counted): number =>
  db(business_ad_days)
    .where({ campaign_id })
    .reduce((all, day) => all + day[what], 0);
