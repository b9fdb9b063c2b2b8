/*
 * Runs the whole service against a small local world and checks what a person gets to see. Before
 * each test Ben and Dora become publishers while Ada doesn't, and the service acts for Cem. Tests
 * then write rows straight into the local tables and read them back through the service, so
 * filters, paging, order and reminders are tried together with the local backend. One test makes
 * single paths refuse, to see which answers survive that.
 */
import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { publisher_badges, publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { publisher_stream_schedules } from '#local/backend/modules/live/schedules.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { user_follows } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import type { LiveNowCursor, LiveNowPage } from './liveNowRecords.ts';
import { createPublisherLiveNowService, type PublisherLiveNowService } from './publisherLiveNowService.ts';

const world = openSmallWorld({ each: true, agreed: true });
const { ada, ben, dora } = smallPeople;
const community_id = small.community;
/**
 * Negative minutes give a time that has passed, for plans that should no longer show.
 */
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();
const titles = ({ items }: LiveNowPage) => items.map(({ title }) => title);

/**
 * Both are made anew before each test, since the channel's id differs from run to run.
 */
let service: PublisherLiveNowService;
let channel_id: string;
beforeEach(() => {
  service = createPublisherLiveNowService(sampleBackend(world.cem));
  channel_id = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 }).id;
  for (const [{ id: user_id }, display_publisher_name] of [[ben, 'Ben'] as const, [dora, 'Dora'] as const]) {
    world.db(publisher_profiles).insert({ user_id, display_publisher_name, bio: `I am ${display_publisher_name}.` });
  }
});

/** In a room of its own, which is open to everybody. */
function goLive(broadcaster_user_id: string, title: string, viewer_count = 0, more = {}): void {
  // The session and the name of its room share this id.
  const id = crypto.randomUUID();
  const place = { community_id, channel_id, livekit_room_name: `live-broadcast:${id}`, is_public: true };
  // What a test passes in `more` comes last and so wins over the fields before it.
  world.db(sessions).insert({ id, ...place, broadcaster_user_id, title, viewer_count, ...more });
}

test('everybody finds the streams of publishers, and a stranger to the community nobody else’s', async () => {
  goLive(ben.id, 'Kettles', 3, { category: 'education', language_code: 'de', tags: ['repair'] });
  goLive(dora.id, 'Chess', 7, { category: 'game' });
  // Ada has no publisher profile, so a stranger must not find this one.
  goLive(ada.id, 'Not approved');
  // Cem, for whom the service asks, follows Ben alone. That is why the filter for followed people
  // finds just 'Kettles'.
  world.db(user_follows).insert({ follower_id: smallPeople.cem.id, followed_id: ben.id });
  // Each filter is tried on the list and on the count, which must agree. Without a filter, 7
  // viewers come before 3. The search for 'REPAIR ben' shows that case doesn't matter, and that
  // one word may match a tag while the other matches the name.
  for (const [filters, found] of [
    [{}, ['Chess', 'Kettles']],
    [{ search: ' ' }, ['Chess', 'Kettles']],
    [{ search: 'REPAIR ben' }, ['Kettles']],
    [{ category: 'game' }, ['Chess']],
    [{ language: 'de' }, ['Kettles']],
    [{ followingOnly: true }, ['Kettles']],
    [{ category: 'communities' }, []],
  ] as const) {
    expect(titles(dataOf(await service.listPublisherLiveNow(filters)))).toEqual(found);
    expect(dataOf(await service.countPublisherLiveNow(filters))).toBe(found.length);
  }
  // Ben belongs to the community and so counts all three streams there, Ada's included, where Cem
  // found none.
  const member = createPublisherLiveNowService(sampleBackend(world.ben));
  expect(dataOf(await member.countPublisherLiveNow({ category: 'communities' }))).toBe(3);
  const counts = dataOf(await service.listLiveNowCategories()).map(({ id, count }) => `${id} ${count}`);
  // Further categories may be in the answer; these must be, even those with a count of 0.
  expect(counts).toEqual(expect.arrayContaining(['popular 2', 'communities 0', 'game 1', 'education 1', 'other 0']));
});

test('pages follow each other without a gap or a repeat, over streams that have fallen silent', async () => {
  const names = Array.from({ length: 60 }, (_, place) => `Stream ${place}`);
  // Viewers fall from 100 to 41, all different, so the order by viewers is the order of the names.
  for (const [place, name] of names.entries()) goLive(ben.id, name, 100 - place);
  const found: string[] = [];
  const sizes: number[] = [];
  let cursor: LiveNowCursor | null = null;
  do {
    const page: LiveNowPage = dataOf(await service.listPublisherLiveNow({ limit: 24, cursor }));
    found.push(...titles(page));
    sizes.push(page.items.length);
    cursor = page.nextCursor;
  } while (cursor);
  // Comparing the whole list in order shows a gap, a repeat and a swap alike.
  expect(found).toEqual(names);
  // The first request reads 25 rows, keeps 24 and points at 'Stream 23', so the second page begins
  // with 'Stream 24'. The third finds the 12 that are left, fewer than it asked for, and ends with
  // a null cursor.
  expect(sizes).toEqual([24, 24, 12]);
});

test('who will be live comes first among those to follow, and a reminder stays until it is taken back', async () => {
  const schedules = world.db(publisher_stream_schedules);
  // 'Late' goes in before 'Next', so the expected order can't come from the order of writing.
  schedules.insert({ owner_user_id: dora.id, title: 'Late', scheduled_start_at: inMinutes(300) });
  const next = { owner_user_id: dora.id, title: 'Next', scheduled_start_at: inMinutes(90) };
  const { id } = schedules.insert(next);
  schedules.insert({ owner_user_id: dora.id, title: 'Over', scheduled_start_at: inMinutes(-90) });
  expect(dataOf(await service.listUpcomingSchedules())).toMatchObject([
    { title: 'Next', publisherName: 'Dora' },
    { title: 'Late', publisherName: 'Dora' },
  ]);
  // Dora stands before Ben although her name sorts after his, because she has a plan. Of her two
  // plans the sooner one is shown.
  expect(dataOf(await service.listRecommendedPublishers())).toMatchObject([
    { displayName: 'Dora', bio: 'I am Dora.', nextScheduleTitle: 'Next' },
    { displayName: 'Ben', nextScheduleTitle: null },
  ]);
  // Switching on and then off shows that the answer and the list of reminders both follow the
  // change.
  for (const isWanted of [true, false]) {
    expect(await service.setScheduleReminder(id, isWanted)).toEqual({ ok: true, data: isWanted });
    expect(dataOf(await service.listMyScheduleReminders())).toEqual(isWanted ? [id] : []);
  }
});

test('people are called what their badge says, however it is worded, and who only plans has none', async () => {
  // With both accounts set to 'publisher', the word 'creator' can come from nothing but a badge.
  world.db(publisher_profiles).update({ user_id: ben.id }, { account_kind: 'publisher' });
  world.db(publisher_profiles).update({ user_id: dora.id }, { account_kind: 'publisher' });
  world.db(publisher_badges).insert({ user_id: ben.id, badge_type: 'verified_creator' });
  world.db(publisher_badges).insert({ user_id: dora.id, badge_type: 'verified_company' });
  world.db(user_follows).insert({ follower_id: smallPeople.cem.id, followed_id: ada.id });
  // Ada has no publisher profile and no badge, so she gets into the list through this plan, and
  // her kind stays null.
  const plan = { owner_user_id: ada.id, title: 'Tea', scheduled_start_at: inMinutes(90) };
  world.db(publisher_stream_schedules).insert(plan);
  goLive(ben.id, 'Kettles');
  const kinds = dataOf(await service.listRecommendedPublishers()).map(one => [one.userId, one.accountKind]);
  expect(Object.fromEntries(kinds)).toEqual({ [ada.id]: null, [ben.id]: 'creator', [dora.id]: 'publisher' });
  expect(dataOf(await service.listPublisherLiveNow()).items).toMatchObject([{ badge: 'creator' }]);
});

test('whoever goes live is unknown, not missing, while nothing can be read of them', async () => {
  // Each entry undoes one refusal, in the order of the paths.
  const mends = ['publisher_profiles', 'rpc/list_upcoming_publisher_schedules'].map(path =>
    world.trouble.refuse(path, 500),
  );
  expect(await service.listRecommendedPublishers()).toMatchObject({ ok: false });
  mends[0]!();
  // The plans are still refused here, yet the profiles alone are enough for an answer with Ben and
  // Dora.
  expect(dataOf(await service.listRecommendedPublishers())).toHaveLength(2);
  mends[1]!();
});
