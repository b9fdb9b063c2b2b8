import { expect, test, vi } from 'vitest';
import { createRequestDiscipline } from './requestDiscipline.ts';

function setUp() {
  let time = 0;
  let loads = 0;
  const discipline = createRequestDiscipline(() => time);
  return {
    discipline,
    load: vi.fn(async () => ({ ok: true, load: ++loads })),
    pass: (ms: number) => {
      time += ms;
    },
  };
}

test('twenty who ask together cause one load, which is kept for a while', async () => {
  const { discipline, load, pass } = setUp();
  const answers = await Promise.all(Array.from({ length: 20 }, () => discipline.share('roles:1', 15_000, load)));
  expect(new Set(answers).size).toBe(1);
  expect(discipline.readCached('roles:1')).toBe(answers[0]);
  pass(15_000);
  expect(discipline.readCached('roles:1')).toBeUndefined();
  await discipline.share('roles:1', 15_000, load);
  expect(load).toHaveBeenCalledTimes(2);
  // The computer's clock went three hours ahead, and has been set right.
  pass(-3 * 3_600_000);
  expect(discipline.readCached('roles:1')).toBeUndefined();
});

test('what is stale takes no place from what is fresh', async () => {
  const { discipline, load, pass } = setUp();
  await discipline.share('long', 60_000, load);
  for (let key = 1; key < 1_000; key++) await discipline.share(`short:${key}`, 1_000, load);
  pass(1_000);
  await discipline.share('new', 1_000, load);
  expect(discipline.readCached('long')).toBeDefined();
});

test('keeps neither failures nor what its caller refuses', async () => {
  const { discipline, load } = setUp();
  await expect(discipline.share('a', 1000, () => Promise.reject(new Error('down')))).rejects.toThrow('down');
  await discipline.share('a', 1000, load, { cacheIf: () => false });
  await discipline.share('a', 1000, load);
  expect(load).toHaveBeenCalledTimes(2);
});

test('a write drops what it made stale, a load under way included', async () => {
  const { discipline, load } = setUp();
  await discipline.share('profile:1', 1000, load);
  await discipline.share('community:1', 1000, load);
  const { promise, resolve } = Promise.withResolvers<string>();
  const underWay = discipline.share('profile:2', 1000, () => promise);
  discipline.invalidatePrefix('profile:');
  resolve('old');
  expect(await underWay).toBe('old');
  expect(['profile:1', 'profile:2', 'community:1'].map(key => discipline.readCached(key) !== undefined)).toEqual([
    false,
    false,
    true,
  ]);
});

test('nobody gets what was loaded for another account', async () => {
  const { discipline, load } = setUp();
  const scope = discipline.cacheScope();
  const { promise, resolve } = Promise.withResolvers<string>();
  const late = discipline.share('late', 1000, () => promise);
  await discipline.share('kept', 1000, load);
  discipline.setSubject('someone');
  resolve('for nobody');
  await late;
  expect([discipline.readCached('late'), discipline.readCached('kept')]).toEqual([undefined, undefined]);
  expect(discipline.cacheScope()).not.toBe(scope);
});

test('counts requests by what they are for', () => {
  const { discipline } = setUp();
  discipline.noteUrl('https://a.example/rest/v1/rpc/send_message?x=1');
  discipline.noteUrl('https://a.example/rest/v1/rpc/send_message');
  discipline.noteUrl('nonsense');
  discipline.note('rest:health');
  expect(discipline.readCounts()).toEqual({ '/rest/v1/rpc/send_message': 2, '/': 1, 'rest:health': 1 });
});
