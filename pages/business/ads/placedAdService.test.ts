/*
 * Checks which ad a person is given and what becomes of it, through the real service on a local
 * sample backend. Campaigns are written straight into the tables, read as ben or cem, and answered
 * with events. Ben and cem each have their own client, so the tests can show that deliveries and
 * choices belong to one person.
 */
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { registrations } from '../../../local/backend/modules/account/registrationTickets.ts';
import { business_ad_campaigns } from '../../../local/backend/modules/business/adCampaigns.ts';
import { business_ad_days } from '../../../local/backend/modules/business/adCounts.ts';
import { business_profiles } from '../../../local/backend/modules/business/businesses.ts';
import { business_ad_deliveries } from '../../../local/backend/modules/business/placedAds.ts';
import { addKettle, kettlePicture } from '../../../local/backend/world/addKettle.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import type { CampaignDraft } from '../campaigns/campaign.ts';
import { createPlacedAdService } from './placedAdService.ts';

const world = openSmallWorld({ each: true });
const adsOf = (person: 'ben' | 'cem') => createPlacedAdService(sampleBackend(world[person]));
/**
 * Counts in whole days from now and keeps only the date in UTC: at noon on 1 March, day(1) gives 2
 * March.
 */
const day = (fromNow: number) => new Date(Date.now() + fromNow * 86_400_000).toISOString().slice(0, 10);

const creative: CampaignDraft['creative'] = {
  headline: 'It sings',
  body: 'Tea for two.',
  cta: 'visit_site',
  destinationUrl: 'https://kettles.example/one',
  mediaAssetId: kettlePicture.id,
  liveSessionId: null,
};
/**
 * Inserts a campaign that can be shown as it stands: approved, running from today until tomorrow,
 * for any country and language. Tests change only the part they are about.
 */
function addCampaign(changes: Partial<CampaignDraft> = {}): string {
  const draft: CampaignDraft = {
    name: 'Kettles',
    objective: 'traffic',
    placements: ['feed'],
    budgetMode: 'total',
    budgetMinor: 10_000,
    audience: { country: null, language: null },
    startDate: day(0),
    endDate: day(1),
    creative,
    ...changes,
  };
  return world.db(business_ad_campaigns).insert({ organization_id: small.business, draft, status: 'approved' }).id;
}
const headlineFor = async (person: 'ben' | 'cem') => dataOf(await adsOf(person).read('feed'))?.headline;

test('what somebody sees and clicks counts once, and the ad stays where it is meanwhile', async () => {
  addKettle(world.db, [kettlePicture]);
  const campaign_id = addCampaign();
  const { read, tell } = adsOf('ben');
  const ad = dataOf(await read('feed'))!;
  expect(ad).toMatchObject({
    headline: 'It sings',
    callToAction: 'visit_site',
    whyThisAd: 'NON_PERSONALIZED',
    advertiser: { displayName: 'Small Kettles' },
    destination: { domain: 'kettles.example' },
  });
  // Each kind is told twice, yet the day's counts below must both be 1.
  for (const kind of ['IMPRESSION', 'CLICK', 'IMPRESSION', 'CLICK'] as const) dataOf(await tell(ad.deliveryId, kind));
  expect(dataOf(await read('feed'))!.deliveryId).toBe(ad.deliveryId);
  expect(world.db(business_ad_days).where({ campaign_id })).toMatchObject([{ impressions: 1, clicks: 1 }]);
  // The delivery was made for ben, so to cem it doesn't exist.
  expect(await adsOf('cem').tell(ad.deliveryId, 'CLICK')).toMatchObject({ error: { code: 'NOT_FOUND' } });
  // The campaign asks only for the feed, so the other place gets null, which is a normal answer
  // and not a failure.
  expect(dataOf(await read('live_now_discovery'))).toBeNull();
});

test('nobody sees more than three new ads among their posts on one day', async () => {
  addKettle(world.db, [kettlePicture]);
  for (const headline of ['One', 'Two', 'Three', 'Four']) addCampaign({ creative: { ...creative, headline } });
  const { read, tell } = adsOf('ben');
  const seen: unknown[] = [];
  // Five visits meet four campaigns. The fourth visit must come back empty although the ad Four
  // has never been shown.
  for (let visit = 0; visit < 5; visit += 1) {
    const ad = dataOf(await read('feed'));
    seen.push(ad?.headline);
    if (ad) dataOf(await tell(ad.deliveryId, 'IMPRESSION'));
    // Moves each delivery into the past, the first by five hours and the fifth by one, so they
    // keep their order. A fresh delivery would be given again, as the test above shows, and no new
    // ad would come.
    const anHourAgo = new Date(Date.now() - 3_600_000 * (5 - visit)).toISOString();
    if (ad) world.db(business_ad_deliveries).update({ id: ad.deliveryId }, { created_at: anHourAgo });
  }
  expect(seen).toEqual(['One', 'Two', 'Three', undefined, undefined]);
});

test('whoever hides an advertiser sees nothing more of it, and whoever reports an ad not that one', async () => {
  addKettle(world.db, [kettlePicture]);
  addCampaign();
  // Reads the person's current ad first, because an event needs the id of a delivery made for that
  // same person.
  const tell = async (person: 'ben' | 'cem', kind: 'HIDE' | 'REPORT') =>
    dataOf(await adsOf(person).tell(dataOf(await adsOf(person).read('feed'))!.deliveryId, kind));
  await tell('ben', 'HIDE');
  await tell('cem', 'REPORT');
  // This second campaign is from the same business. It tells the two choices apart: hiding covers
  // the whole advertiser, so ben gets nothing, while reporting covers one ad, so cem gets the new
  // one.
  addCampaign({ creative: { ...creative, headline: 'It also pours' } });
  expect([await headlineFor('ben'), await headlineFor('cem')]).toEqual([undefined, 'It also pours']);
});

// Each case starts from a campaign that would be shown and spoils one condition, so an empty
// answer can be put down to that condition. What a case returns is ignored.
test.each<[string, () => unknown]>([
  [
    'its picture is published no more',
    () => addCampaign({ creative: { ...creative, mediaAssetId: crypto.randomUUID() } }),
  ],
  ['it begins tomorrow', () => addCampaign({ startDate: day(1) })],
  ['it is for people elsewhere', () => addCampaign({ audience: { country: 'DE', language: null } })],
  ['it leads to a stream that nobody shows', () => addCampaign({ creative: { ...creative, cta: 'watch' } })],
  [
    'its business has no page any more',
    () => [addCampaign(), world.db(business_profiles).update({}, { public_status: 'suspended' })],
  ],
  [
    'its reader is a minor',
    () => {
      addCampaign();
      const [email, username] = [smallPeople.ben.email, 'ben'];
      const versions = { terms_version: '1', privacy_version: '1' };
      // Sixteen years back from this year, on 1 January, makes ben 16 on whatever day the test
      // runs: in 2026 the date is 2010-01-01.
      const stated = { full_name: 'Ben', birth_date: `${new Date().getFullYear() - 16}-01-01`, country: 'TR' };
      const device = { ticket: 'ben', device_id: 'ben', user_id: smallPeople.ben.id };
      world.db(registrations).insert({ email, username, ...versions, ...stated, ...device });
    },
  ],
])('an ad isn’t shown when %s', async (_, prepare) => {
  addKettle(world.db, [kettlePicture]);
  prepare();
  expect(await headlineFor('ben')).toBeUndefined();
});
