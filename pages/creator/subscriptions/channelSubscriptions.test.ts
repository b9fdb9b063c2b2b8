import { expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { channel_subscription_offers } from '#local/backend/modules/creator/subscriptionOffers.ts';
import { channel_subscriptions } from '#local/backend/modules/creator/subscriptions.ts';
import { publisher_badges, publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { community_live_screen_sessions } from '#local/backend/modules/live/shares.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { user_follows } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { formatLocalNotificationCopy } from '#notifications/inbox/localNotificationCopy.ts';
import { createNotificationInboxClient } from '#notifications/inbox/notificationInboxClient.ts';
import { joinFeatures } from '#shell/kernel/featureSet.ts';
import { feature as notices } from '../notices.feature.ts';
import { createChannelSubscriptionService } from './channelSubscriptionService.ts';
import { estimateSubscriptionEarnings, parsePriceInput } from './subscriptionPrices.ts';
import { readOffer } from './subscriptionRecords.ts';

const world = openSmallWorld({ each: true });
const { ada, ben } = smallPeople;
const serviceOf = (name: 'ada' | 'ben') => createChannelSubscriptionService({ getClient: () => world[name] });
const prices = { 1: 3_990, 2: 8_990, 3: 19_990 };

function approve(withOffer: boolean) {
  world.db(publisher_profiles).insert({ user_id: ada.id, display_publisher_name: 'Ada' });
  world.db(publisher_badges).insert({ user_id: ada.id, badge_type: 'creator' });
  if (withOffer) world.db(channel_subscription_offers).insert({ publisher_id: ada.id });
}

test.each([
  ['49', 4_900],
  ['49,9', 4_990],
  [' 5.05 ', 505],
  ['9999.99', 999_999],
  ['49,90 TL', 4_990],
  ['49 €', undefined],
  ['12345', undefined],
  ['1.234', undefined],
  ['49,', undefined],
  ['-1', undefined],
])('the typed price "%s" is %s', (typed, price) => expect(parsePriceInput(typed)).toBe(price));

test.each([
  [0, 0, 7_000],
  [2_000, 0, 5_833],
  [0, 1_000, 6_300],
])('with %i for taxes and %i for fees a creator gets %i', (includedRate, feeRate, left) =>
  expect(estimateSubscriptionEarnings(10_000, { share: 7_000, includedRate, feeRate })).toBe(left),
);

const tiers = Object.entries(prices).map(([tier, priceMinor]) => ({ tier: Number(tier), priceMinor }));
const reply = { currency: 'TRY', paymentsEnabled: false, available: true, tiers };
test.each([
  ['as agreed', {}, true],
  ['in another currency', { currency: 'EUR' }, false],
  ['that can be paid', { paymentsEnabled: true }, false],
  ['with a tier twice', { tiers: [tiers[0], tiers[0], tiers[2]] }, false],
  ['with equal prices', { tiers: tiers.map(tier => ({ ...tier, priceMinor: 5 })) }, false],
])('an offer %s counts: %s', (_, changes, counts) =>
  expect(readOffer({ ...reply, ...changes }) !== undefined).toBe(counts),
);

test('only creators who have what it takes offer something, and prices rest after a change', async () => {
  const save = async (changes = {}) => {
    const answer = await serviceOf('ada').setPublisherPricing({ ...prices, ...changes }, true);
    return answer.ok ? answer.data.tiers.map(({ priceMinor }) => priceMinor) : answer.error.code;
  };
  expect(await save()).toBe('PUBLISHER_REQUIRED');
  approve(false);
  expect(await save()).toBe('CHANNEL_OFFER_INELIGIBLE');
  expect(await serviceOf('ben').readPublisherOffer(ada.id)).toBeNull();
  world.db(channel_subscription_offers).insert({ publisher_id: ada.id });
  expect(await save({ 1: 1 })).toBe('CHANNEL_PRICE_INVALID');
  expect(await save()).toEqual(Object.values(prices));
  expect(await serviceOf('ben').readPublisherOffer(ada.id)).toEqual({ prices, available: true });
  expect(await save({ 2: 9_000 })).toBe('CHANNEL_PRICE_COOLDOWN');
});

/** What the system tells somebody, the latest first. */
async function readNews(name: 'ada' | 'ben') {
  const features = joinFeatures([notices]);
  const inbox = createNotificationInboxClient({ getClient: () => world[name], features });
  const told = dataOf(await inbox.list(['system']));
  return told.map(({ localCopy }) => formatLocalNotificationCopy(features, localCopy!));
}

/** Ada has an audience, and has been live long enough. */
function findAudience() {
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
  world.db(profiles).update({ id: ada.id }, { created_at: hoursAgo(1_000) });
  for (let number = 0; number < 25; number += 1) {
    const id = crypto.randomUUID();
    world.db(profiles).insert({ id, username: `fan${number}`, display_name: 'Fan' });
    world.db(user_follows).insert({ follower_id: id, followed_id: ada.id });
  }
  for (const began of [100, 75, 50]) {
    world.db(community_live_screen_sessions).insert({
      livekit_room_name: `room ${began}`,
      community_id: small.community,
      channel_id: small.general,
      broadcaster_user_id: ada.id,
      status: 'ended',
      started_at: hoursAgo(began),
      ended_at: hoursAgo(began - 4),
      peak_viewer_count: 5,
    });
  }
}

test('creators read when their channel can be subscribed to, and until when after they may no longer go live', async () => {
  approve(false);
  findAudience();
  expect(await serviceOf('ada').setPublisherPricing(prices, true)).toMatchObject({ data: { status: 'active' } });
  expect(await readNews('ada')).toMatchObject([{ title: 'Subscriptions are open' }]);
  const ban = { target_user_id: ada.id, target_reason: 'Spam', target_expires_at: null };
  expect(await world.dora.rpc('set_publisher_live_ban', ban)).toMatchObject({ error: null });
  const inThirtyDays = new Date(Date.now() + 30 * 86_400_000);
  const day = new Intl.DateTimeFormat('en', { dateStyle: 'medium', timeZone: 'Europe/Istanbul' }).format(inThirtyDays);
  expect(await readNews('ada')).toMatchObject([
    { title: 'Subscriptions are about to pause', preview: expect.stringContaining(day) },
    { title: 'Subscriptions are open' },
  ]);
});

test('subscribers read what their tier costs from now on, and how long the old price holds for them', async () => {
  approve(true);
  const subscription = { publisher_id: ada.id, subscriber_id: ben.id, tier: 2 };
  world.db(channel_subscriptions).insert({ ...subscription, period_ends_at: '2099-07-02T21:30:00Z' });
  await serviceOf('ada').setPublisherPricing(prices, true);
  expect(await readNews('ben')).toMatchObject([
    {
      title: 'New subscription price',
      preview:
        'K2 costs TRY\u00a089.90 now, before it was TRY\u00a099.90. For you the old price holds until Jul 3, 2099.',
      context: 'Ada',
    },
  ]);
});

test('whoever doesn’t renew keeps what they have until the end', async () => {
  approve(true);
  const period_ends_at = new Date(Date.now() + 86_400_000).toISOString();
  world.db(channel_subscriptions).insert({ publisher_id: ada.id, subscriber_id: ben.id, tier: 2, period_ends_at });
  const service = serviceOf('ben');
  expect(await service.cancel(ada.id)).toMatchObject({ ok: true });
  const own = { tier: 2, renewalCancelled: true };
  expect(await service.read(ada.id)).toMatchObject({ data: { isPublisher: true, subscription: own } });
  expect(await service.list()).toMatchObject({ data: [{ ...own, publisherName: 'Ada' }] });
  expect(await serviceOf('ada').counts()).toMatchObject({ data: { total: 1, K2: 1, K3: 0 } });
});
