import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import type { LiveNowItem, LiveNowQuery } from '#creator/directory/liveNowRecords.ts';
import { createLiveNowResults, everything } from './createLiveNowResults.ts';

/** A directory whose streams the test changes, the most watched first. */
function openDirectory(titles: readonly string[]) {
  let streams = titles;
  const item = (id: string) => ({ id, title: id, startedAt: id, viewerCount: 1 }) as LiveNowItem;
  const listPublisherLiveNow = vi.fn(async ({ limit = 24, cursor, search = '' }: LiveNowQuery = {}) => {
    const found = streams.filter(id => id.includes(search));
    const start = cursor ? found.indexOf(cursor.id) + 1 : 0;
    const page = found.slice(start, start + limit).map(item);
    const nextCursor = start + limit < found.length ? { startedAt: page.at(-1)!.id, id: page.at(-1)!.id } : null;
    return { ok: true as const, data: { items: page, nextCursor } };
  });
  const directory = {
    listPublisherLiveNow,
    countPublisherLiveNow: async () => ({ ok: true as const, data: streams.length }),
    listLiveNowCategories: async () => ({ ok: true as const, data: [{ id: 'popular', count: streams.length }] }),
  };
  const shares = { listVisibleLiveShares: async () => ({ ok: true as const, data: { items: [], nextCursor: null } }) };
  const results = createLiveNowResults(directory, shares, () => true);
  return {
    results,
    shares,
    directory,
    listPublisherLiveNow,
    shown: () => results.getSnapshot().items.map(({ id }) => id),
    change: (next: readonly string[]) => {
      streams = next;
    },
  };
}
const names = Array.from({ length: 70 }, (_, place) => `s${`${place}`.padStart(2, '0')}`);

test('after sixty loaded streams a refresh leaves each where people see it', async () => {
  const { results, shown, change } = openDirectory(names);
  await results.ask({});
  await results.showMore();
  await results.showMore();
  expect(shown()).toEqual(names.slice(0, 70));
  const known = results.getSnapshot().items;
  await results.refresh();
  expect(results.getSnapshot().items.every((item, place) => item === known[place])).toBe(true);

  change(['new', names[9]!, ...names.filter(name => name !== names[9] && name !== names[3])]);
  await results.refresh();
  expect(shown()).toEqual([...names.filter(name => name !== names[3]), 'new']);
});

test('what slid to the next page stays, and is not shown twice when people go on', async () => {
  const { results, shown, change } = openDirectory(names);
  await results.ask({});
  change(['a', 'b', ...names]);
  await results.refresh();
  expect(shown()).toEqual([...names.slice(0, 24), 'a', 'b']);
  await results.showMore();
  expect(shown()).toEqual([...names.slice(0, 24), 'a', 'b', ...names.slice(24, 46)]);
});

test('whoever comes anew sees nothing of the last time until the answer is there', async () => {
  const { results } = openDirectory(names);
  await results.ask({});
  expect(results.getSnapshot().hero).toHaveLength(5);
  const reading = results.begin(everything);
  expect(results.getSnapshot()).toMatchObject({ isLoading: true, hero: [], communityShares: [], items: [] });
  await reading;
  expect(results.getSnapshot().hero).toHaveLength(5);
});

test('what begins while the first streams are read is there right after them', async () => {
  const { results, shown, change } = openDirectory(['ash']);
  const reading = results.begin(everything);
  change(['ash', 'oak']);
  await Promise.all([reading, results.refresh()]);
  expect(shown()).toEqual(['ash', 'oak']);
});

test('a failed refresh leaves what is there, a failed search says so, and only the last search counts', async () => {
  const { results, shown, listPublisherLiveNow } = openDirectory(['ash', 'oak', 'olive']);
  await results.ask({});
  listPublisherLiveNow.mockResolvedValueOnce(failure('LIVE_LIST_FAILED') as never);
  await results.refresh();
  expect([shown().length, results.getSnapshot().hasRefreshFailed]).toEqual([3, true]);

  await Promise.all([results.ask({ search: 'a' }), results.ask({ search: 'ol' })]);
  expect(shown()).toEqual(['olive']);
  expect(results.getSnapshot().hero).toEqual([]);
  listPublisherLiveNow.mockResolvedValueOnce(failure('LIVE_LIST_FAILED') as never);
  await results.ask({ search: 'oak' });
  expect(results.getSnapshot()).toMatchObject({ items: [], error: { code: 'LIVE_LIST_FAILED' } });
});

test('people read that something is missing while their communities’ streams or the categories can’t be read', async () => {
  const { results, shares, directory } = openDirectory(names);
  vi.spyOn(shares, 'listVisibleLiveShares').mockResolvedValueOnce(failure('LIVE_LIST_FAILED') as never);
  await results.ask({});
  expect(results.getSnapshot()).toMatchObject({ hasRefreshFailed: true, count: names.length });
  vi.spyOn(directory, 'listLiveNowCategories').mockResolvedValueOnce(failure('LIVE_LIST_FAILED') as never);
  await results.refresh();
  expect(results.getSnapshot().hasRefreshFailed).toBe(true);
  await results.refresh();
  expect(results.getSnapshot().hasRefreshFailed).toBe(false);
});

test('a refresh forgets that the next page didn’t come', async () => {
  const { results, listPublisherLiveNow } = openDirectory(names);
  await results.ask({});
  listPublisherLiveNow.mockResolvedValueOnce(failure('LIVE_LIST_FAILED') as never);
  await results.showMore();
  expect(results.getSnapshot().more).toBe('failed');
  await results.refresh();
  expect(results.getSnapshot().more).toBe('idle');
});

test('no streams stand as the most watched of all when those can’t be read for a category', async () => {
  const { results, change, listPublisherLiveNow } = openDirectory(names);
  await results.ask({});
  const { hero } = results.getSnapshot();
  change(['ash', 'oak']);
  const read = listPublisherLiveNow.getMockImplementation()!;
  listPublisherLiveNow.mockImplementation(async query =>
    query?.limit === hero.length ? (failure('LIVE_LIST_FAILED') as never) : read(query),
  );
  await results.ask({ category: 'game' });
  expect(results.getSnapshot()).toMatchObject({ hero: [], error: undefined });
});
