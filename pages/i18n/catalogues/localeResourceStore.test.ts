/*
 * Drives the store with a loader whose German loads stay open until a test settles them, and with
 * fake timers, so that time-outs pass at once. Each test builds its own store, starts loads, moves
 * the clock or delivers catalogues, then reads the results and the version. The version counts
 * failures as well as installs, so it shows how often listeners were told.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createLocaleResourceStore } from './localeResourceStore.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const german = { common: { hello: 'Hallo' }, gifts: { gift: 'Geschenk' } };

/** A store whose German catalogues wait: each started load is settled by hand. */
function storeWithGerman(loadTimeoutMs?: number) {
  const started: PromiseWithResolvers<Record<string, unknown>>[] = [];
  const store = createLocaleResourceStore({
    english: { common: { hello: 'Hello' }, gifts: { gift: 'Gift' } },
    // The push happens before anything is awaited, so a test can count the started loads right
    // after its call. A language other than German rejects.
    load: async locale => {
      if (locale !== 'de') throw new Error('no such file');
      started.push(Promise.withResolvers());
      return started.at(-1)!.promise;
    },
    ...(loadTimeoutMs !== undefined && { loadTimeoutMs }),
  });
  // Settles the load with this index, counted from 0. Advancing by 0 ms lets the waiting promise
  // callbacks run, so the store has dealt with the catalogues when this returns.
  const deliver = async (attempt: number, catalogues: Record<string, unknown> = german) => {
    started[attempt]?.resolve(catalogues);
    await vi.advanceTimersByTimeAsync(0);
  };
  return { store, started, deliver };
}

it('has English from the start, and takes more of it', async () => {
  const { store, started } = storeWithGerman();
  store.addEnglish({ feed: { post: 'Post' } });
  expect(await store.ensureLocaleResources('EN-gb')).toEqual({ locale: 'en', loaded: true });
  expect(store.getNamespaceResource('en', 'feed')).toEqual({ post: 'Post' });
  // "EN-gb" becomes "en", which is whole by its own measure, so nothing is fetched.
  expect(started).toHaveLength(0);
});

it('shares one load among its callers and installs the whole language', async () => {
  const { store, started, deliver } = storeWithGerman();
  const both = Promise.all([store.ensureLocaleResources('de'), store.ensureLocaleResources('de-AT')]);
  expect(started).toHaveLength(1);
  const listener = vi.fn(() => expect(store.getLocaleResourceVersion('de')).toBe(1));
  // Subscribed first, so the listener after it is reached only because the store catches this
  // error.
  store.subscribeLocaleResources('de', () => {
    throw new Error('a broken listener');
  });
  store.subscribeLocaleResources('de', listener);
  await deliver(0);
  expect(await both).toEqual([
    { locale: 'de', loaded: true },
    { locale: 'de', loaded: true },
  ]);
  expect(listener).toHaveBeenCalledOnce();
  expect(store.getNamespaceResource('de', 'gifts')).toEqual({ gift: 'Geschenk' });
});

it.each([
  ['unusable', { ...german, gifts: ['Geschenk'] }],
  ['missing', { common: german.common }],
])('installs nothing of a language with a catalogue that is %s', async (_, catalogues) => {
  const { store, deliver } = storeWithGerman();
  const outcome = store.ensureLocaleResources('de');
  await deliver(0, catalogues);
  expect(await outcome).toEqual({ locale: 'de', loaded: false });
  expect(store.getNamespaceResource('de', 'common')).toBeUndefined();
  // This 1 comes from the failure, not from an install.
  expect(store.getLocaleResourceVersion('de')).toBe(1);
});

it('fails for a language that can’t be fetched', async () => {
  const { store } = storeWithGerman();
  expect(await store.ensureLocaleResources('fr')).toEqual({ locale: 'fr', loaded: false });
  expect(store.getLocaleResourceVersion('fr')).toBe(1);
});

// No value, 0, a fraction and 60,001 fall back to 4000; 1 and 60,000 are the outermost values
// taken as given.
it.each([
  [undefined, 4000],
  [0, 4000],
  [2.5, 4000],
  [60_001, 4000],
  [1, 1],
  [60_000, 60_000],
])('with a time-out of %s waits %i ms, and still takes a late success', async (loadTimeoutMs, waits) => {
  const { store, deliver } = storeWithGerman(loadTimeoutMs);
  const settled = vi.fn();
  void store.ensureLocaleResources('de').then(settled);
  await vi.advanceTimersByTimeAsync(waits - 1);
  expect(settled).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(settled).toHaveBeenCalledWith({ locale: 'de', loaded: false });
  expect(store.getLocaleResourceVersion('de')).toBe(1);
  await deliver(0);
  expect(store.isLocaleResourcesLoaded('de')).toBe(true);
  // The time-out raised the version to 1, and the late install raises it again.
  expect(store.getLocaleResourceVersion('de')).toBe(2);
});

it('tells of a late failure only once', async () => {
  const { store, deliver } = storeWithGerman();
  void store.ensureLocaleResources('de');
  await vi.advanceTimersByTimeAsync(4000);
  // An empty record lacks the English names, so the load fails a second time after its time-out,
  // without a second raise.
  await deliver(0, {});
  expect(store.getLocaleResourceVersion('de')).toBe(1);
});

it('ignores what a load brings after a newer one has begun', async () => {
  const { store, deliver } = storeWithGerman();
  void store.ensureLocaleResources('de');
  // The time-out ends the shared load, so the next call starts a second one.
  await vi.advanceTimersByTimeAsync(4000);
  const second = store.ensureLocaleResources('de');
  // Attempt 0 is whole, yet it belongs to an older generation and is dropped.
  await deliver(0);
  expect(store.isLocaleResourcesLoaded('de')).toBe(false);
  const newer = { ...german, common: { hello: 'Servus' } };
  await deliver(1, newer);
  expect(await second).toEqual({ locale: 'de', loaded: true });
  expect(store.getNamespaceResource('de', 'common')).toEqual({ hello: 'Servus' });
});
