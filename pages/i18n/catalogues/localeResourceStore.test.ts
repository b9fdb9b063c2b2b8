import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { cataloguePath, createLocaleResourceStore } from './localeResourceStore.ts';
import { NAMESPACES } from './namespaces.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const fallbackModules = Object.fromEntries(NAMESPACES.map(namespace => [cataloguePath('en', namespace), {}]));

/** A store whose German catalogues wait: each started load is settled by hand. */
function storeWithGerman(loadTimeoutMs?: number) {
  const started: PromiseWithResolvers<unknown>[] = [];
  const load = () => {
    started.push(Promise.withResolvers());
    return started.at(-1)!.promise;
  };
  const store = createLocaleResourceStore({
    fallbackModules,
    loaders: Object.fromEntries(NAMESPACES.map(namespace => [cataloguePath('de', namespace), load])),
    ...(loadTimeoutMs !== undefined && { loadTimeoutMs }),
  });
  const deliver = async (attempt: number, catalogue: unknown = { hello: 'Hallo' }, last: unknown = catalogue) => {
    const files = started.slice(attempt * NAMESPACES.length, (attempt + 1) * NAMESPACES.length);
    files.forEach((file, index) => {
      file.resolve(index === files.length - 1 ? last : catalogue);
    });
    await vi.advanceTimersByTimeAsync(0);
  };
  return { store, started, deliver };
}

it('has English from the start', async () => {
  const { store, started } = storeWithGerman();
  expect(await store.ensureLocaleResources('EN-gb')).toEqual({ locale: 'en', loaded: true });
  expect(started).toHaveLength(0);
});

it('shares one load among its callers and installs the whole language', async () => {
  const { store, started, deliver } = storeWithGerman();
  const both = Promise.all([store.ensureLocaleResources('de'), store.ensureLocaleResources('de-AT')]);
  expect(started).toHaveLength(NAMESPACES.length);
  const listener = vi.fn(() => expect(store.getLocaleResourceVersion('de')).toBe(1));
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
  expect(store.getNamespaceResource('de', 'gifts')).toEqual({ hello: 'Hallo' });
});

it('installs nothing of a language with one unusable catalogue', async () => {
  const { store, deliver } = storeWithGerman();
  const outcome = store.ensureLocaleResources('de');
  await deliver(0, { hello: 'Hallo' }, ['Hallo']);
  expect(await outcome).toEqual({ locale: 'de', loaded: false });
  expect(store.getNamespaceResource('de', 'common')).toBeUndefined();
  expect(store.getLocaleResourceVersion('de')).toBe(1);
});

it('fails for a language without catalogues', async () => {
  const { store } = storeWithGerman();
  expect(await store.ensureLocaleResources('fr')).toEqual({ locale: 'fr', loaded: false });
  expect(store.getLocaleResourceVersion('fr')).toBe(1);
});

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
  expect(store.getLocaleResourceVersion('de')).toBe(2);
});

it('tells of a late failure only once', async () => {
  const { store, deliver } = storeWithGerman();
  void store.ensureLocaleResources('de');
  await vi.advanceTimersByTimeAsync(4000);
  await deliver(0, null);
  expect(store.getLocaleResourceVersion('de')).toBe(1);
});

it('ignores what a load brings after a newer one has begun', async () => {
  const { store, deliver } = storeWithGerman();
  void store.ensureLocaleResources('de');
  await vi.advanceTimersByTimeAsync(4000);
  const second = store.ensureLocaleResources('de');
  await deliver(0, { hello: 'old' });
  expect(store.isLocaleResourcesLoaded('de')).toBe(false);
  await deliver(1, { hello: 'new' });
  expect(await second).toEqual({ locale: 'de', loaded: true });
  expect(store.getNamespaceResource('de', 'common')).toEqual({ hello: 'new' });
});
