import { expect, test } from 'vitest';
import type { Database } from '../backend/core/database.ts';
import { seed } from '../backend/core/module.ts';
import { publisher_profiles } from '../backend/modules/live/publishers.ts';
import { publisher_stream_schedules } from '../backend/modules/live/schedules.ts';
import { community_live_screen_sessions as sessions } from '../backend/modules/live/shares.ts';
import { friendshipOf, friendships } from '../backend/modules/people/relations.ts';
import { forever } from '../backend/world/build/forever.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { channelEntry, openCard } from './community.ts';
import { enterChannel } from './conversation.ts';
import { signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';
import { rooms, voiceRooms } from './voiceRoom.ts';

const { ada: host, ben: friend, dora: publisher } = smallPeople;
const streamCount = 64;

/** Every eighth of Dora's streams is a game, and every fourth of those is in German. */
const streams = seed(({ db }) => {
  db(publisher_profiles).insert({ user_id: publisher.id, display_publisher_name: 'Dora' });
  for (let number = 0; number < streamCount; number += 1) openStream(db, number);
  db(publisher_stream_schedules).insert({
    owner_user_id: publisher.id,
    title: 'Late show',
    scheduled_start_at: new Date(Date.now() + 26 * 3_600_000).toISOString(),
  });
  db(friendships).insert(friendshipOf(host.id, friend.id));
});

function openStream(db: Database, number: number, more = {}): void {
  const id = crypto.randomUUID();
  db(sessions).insert({
    id,
    community_id: small.community,
    channel_id: rooms.office.channelId,
    broadcaster_user_id: publisher.id,
    livekit_room_name: `live-broadcast:${id}`,
    is_public: true,
    last_heartbeat_at: forever,
    title: `Stream ${number}`,
    viewer_count: 1000 - number,
    category: number % 8 ? 'education' : 'game',
    language_code: number % 32 ? 'en' : 'de',
    ...more,
  });
}

/** Nobody has agreed yet that the streams of a community name their language. */
const { ada, backend } = await journey({
  people: ['ada'],
  channel: 'general',
  seeds: [voiceRooms, streams],
  agreed: false,
});

const entry = () =>
  ada.page
    .getByRole('navigation')
    .getByRole('button', { name: /^Live Now/ })
    .first();
const all = () => ada.page.getByRole('region', { name: /^\d+ streams?$/ });
const grid = () => all().getByRole('listitem');
const count = (text: string) => ada.page.getByRole('status').getByText(text, { exact: true }).waitFor();

async function openLiveNow() {
  await entry().click();
  await count(`${streamCount} streams`);
}

test('people narrow the streams by category, language and words, and read how many fit', async () => {
  const { page } = ada;
  await openLiveNow();
  await page.getByRole('button', { name: 'Games, live now: 8' }).click();
  await count('8 streams');
  await expect.poll(() => grid().count()).toBe(8);

  await page.getByRole('button', { name: 'Filters' }).click();
  const filters = page.getByRole('dialog', { name: 'Filters' });
  await filters.getByText('8 streams fit').waitFor();
  await filters.getByRole('combobox', { name: 'Language' }).click();
  await page.getByRole('option', { name: 'German' }).click();
  await filters.getByText('2 streams fit').waitFor();
  await filters.getByRole('button', { name: 'Show streams' }).click();
  await count('2 streams');

  await page.getByRole('searchbox', { name: 'Search streams' }).fill('stream 32');
  await count('1 stream');
  await expect.poll(() => grid().allInnerTexts()).toEqual([expect.stringContaining('Stream 32')]);
  await page.getByRole('searchbox', { name: 'Search streams' }).fill('nothing like it');
  await page.getByRole('button', { name: 'Clear filters' }).click();
  await count(`${streamCount} streams`);
});

test('after sixty loaded streams news move nothing, and whoever comes back from a stream finds their place', async () => {
  const { page } = ada;
  await openLiveNow();
  for (const shown of [48, streamCount]) {
    await page.getByRole('button', { name: 'Show more' }).click();
    await expect.poll(() => grid().count()).toBeGreaterThanOrEqual(shown);
  }
  const card = all().getByRole('button', { name: /viewers.*Stream 55/ });
  await card.scrollIntoViewIfNeeded();
  const place = await card.boundingBox();
  openStream(backend.db, 99, { title: 'Newcomer', viewer_count: 9999 });
  await count(`${streamCount + 1} streams`);
  await all()
    .getByRole('button', { name: /viewers.*Newcomer/ })
    .waitFor();
  expect(await card.boundingBox()).toEqual(place);

  await card.click();
  await page.getByRole('heading', { name: 'Stream 55' }).first().waitFor();
  await page.getByRole('main').getByRole('button', { name: 'Live Now' }).click();
  await card.waitFor();
  expect(await card.boundingBox()).toEqual(place);
  backend.db(sessions).delete({ title: 'Newcomer' });
});

test('a reminder for a planned stream is still set after a restart', async () => {
  await openLiveNow();
  await ada.page.getByRole('button', { name: 'Remind me about Late show' }).click();
  const isSet = () => ada.page.getByRole('button', { name: 'Remove reminder for Late show' }).waitFor();
  await isSet();
  await ada.restart();
  await openLiveNow();
  await isSet();
});

test('wherever people are, they see who of their people goes live, and that it is over', async () => {
  const { page } = ada;
  const ben = await signInElsewhere(backend, 'ben');
  const { communityId: target_community_id, channelId: target_channel_id } = rooms.hall;
  const goLive = async () => {
    const { data } = await ben.rpc('upsert_community_live_screen_session', {
      target_community_id,
      target_channel_id,
      target_title: 'Kettles',
      target_category: 'education',
      target_livekit_room_name: `community:${target_community_id}:voice:${target_channel_id}`,
      target_application_name: '',
      target_participant_count: 1,
    });
    return data.id as string;
  };
  const mark = () => page.getByRole('button', { name: /Kettles/ });
  const places = [
    () => page.locator('[data-nav-key="feed"]').click(),
    async () => {
      await enterChannel(ada);
      await (await openCard(ada, 'Ben')).getByRole('button', { name: 'View profile' }).click();
    },
    async () => {
      await enterChannel(ada);
      await channelEntry(ada, 'Overview').click();
    },
  ];
  for (const open of places) {
    await open();
    const target_session_id = await goLive();
    await mark().waitFor();
    await ben.rpc('end_community_live_screen_session', { target_session_id, target_status: 'ended' });
    await mark().waitFor({ state: 'detached' });
  }
});

test('with a clock that is five minutes fast, the same streams are live', async () => {
  await ada.page.addInitScript(() => {
    const now = Date.now;
    Date.now = () => now() + 5 * 60_000;
  });
  await ada.page.reload();
  await openLiveNow();
  await ada.page
    .getByRole('button', { name: /Stream 1\b/ })
    .first()
    .waitFor();
});
