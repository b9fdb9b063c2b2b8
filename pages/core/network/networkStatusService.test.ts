import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { backendAnswers } from '../backend/backendAnswers.ts';
import { createNetworkStatusService } from './networkStatusService.ts';
import { healthAnswers } from './readHealth.ts';

/** Statuses by path; zero is a backend that doesn't answer. */
let replies: Record<string, number>;
const sent = vi.fn<(path: string) => void>();
const page = new EventTarget();
let browser: { onLine: boolean };

const restPath = '/rest/v1/';
const procedurePath = '/rest/v1/rpc/get_public_schema_compatibility';
const functionsPath = '/functions/v1/health';

const open = () => createNetworkStatusService({ getTarget: () => ({ url: 'http://127.0.0.1:1', anonKey: 'key' }) });
const countChecks = () => sent.mock.calls.filter(([path]) => path === restPath).length;

beforeEach(() => {
  vi.useFakeTimers();
  replies = { [restPath]: 200, [functionsPath]: 200 };
  browser = { onLine: true };
  sent.mockReset();
  vi.stubGlobal('navigator', browser);
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page));
  vi.stubGlobal('fetch', async (address: string) => {
    const { pathname } = new URL(address);
    sent(pathname);
    const status = replies[pathname] ?? 200;
    if (!status) throw new TypeError('Failed to fetch');
    return new Response(null, { status });
  });
});

afterEach(() => {
  healthAnswers.invalidatePrefix('');
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test.each([
  [{}, 'ONLINE', 'online', undefined],
  [{ [restPath]: 503 }, 'LIMITED', 'degraded', undefined],
  [{ [restPath]: 0 }, 'OFFLINE', 'backend_unreachable', 'Core API is unreachable.'],
  [{ [restPath]: 401, [procedurePath]: 200 }, 'ONLINE', 'online', undefined],
  [{ [restPath]: 403, [procedurePath]: 500 }, 'LIMITED', 'degraded', undefined],
  [{ [functionsPath]: 500 }, 'LIMITED', 'degraded', 'Core API is reachable. Edge functions are unavailable.'],
])('with the replies %j the product is %s', async (given, product, state, reason) => {
  Object.assign(replies, given);
  const snapshot = await open().checkBackendHealth();
  expect([snapshot.product, snapshot.state, snapshot.reason]).toEqual([product, state, reason]);
});

test('checks while anybody wants it, and asks less of a backend that is gone', async () => {
  const network = open();
  const stops = [network.start()];
  expect(countChecks()).toBe(0);
  stops.push(network.start({ healthCheckIntervalMs: 1 }), network.start({ healthCheckIntervalMs: 1 }));
  await vi.advanceTimersByTimeAsync(29_999);
  expect(countChecks()).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(countChecks()).toBe(2);
  replies[restPath] = 0;
  for (const pause of [30_000, 30_000, 60_000, 120_000, 120_000]) {
    const before = countChecks();
    await vi.advanceTimersByTimeAsync(pause - 1);
    expect(countChecks()).toBe(before);
    await vi.advanceTimersByTimeAsync(1);
    expect(countChecks()).toBe(before + 1);
  }
  for (const stop of stops) stop();
  await vi.advanceTimersByTimeAsync(300_000);
  expect(countChecks()).toBe(7);
});

test('a window that nobody sees leaves a backend alone until its live connection is lost', async () => {
  const seen = { visibilityState: 'hidden' };
  vi.stubGlobal('document', seen);
  const network = open();
  const stop = network.start({ healthCheckIntervalMs: 1 });
  network.noteRealtime({ source: 'presence', health: 'healthy' });
  await vi.advanceTimersByTimeAsync(300_000);
  expect(countChecks()).toBe(1);
  network.noteRealtime({ source: 'presence', health: 'degraded' });
  await vi.advanceTimersByTimeAsync(30_000);
  expect(countChecks()).toBe(2);
  network.noteRealtime({ source: 'presence', health: 'healthy' });
  seen.visibilityState = 'visible';
  await vi.advanceTimersByTimeAsync(30_000);
  expect(countChecks()).toBe(3);
  stop();
});

test('whoever gets answers has a connection, however slow the checks are', async () => {
  const network = open();
  const stop = network.start({ healthCheckIntervalMs: 1 });
  replies[restPath] = 0;
  await vi.advanceTimersByTimeAsync(30_000);
  expect(network.getSnapshot().product).toBe('OFFLINE');
  await vi.advanceTimersByTimeAsync(15_000);
  // Still nothing for the check itself.
  for (let time = 0; time < 2; time += 1) backendAnswers.tell();
  await vi.advanceTimersByTimeAsync(0);
  expect(network.getSnapshot().product).toBe('ONLINE');
  stop();
});

test('whoever is answered right after a check has the next one soon', async () => {
  const network = open();
  const stop = network.start({ healthCheckIntervalMs: 1 });
  replies[restPath] = 0;
  await vi.advanceTimersByTimeAsync(30_000);
  replies[restPath] = 200;
  for (let time = 0; time < 3; time += 1) backendAnswers.tell();
  await vi.advanceTimersByTimeAsync(14_999);
  expect(network.getSnapshot().product).toBe('OFFLINE');
  await vi.advanceTimersByTimeAsync(1);
  expect(network.getSnapshot().product).toBe('ONLINE');
  expect(countChecks()).toBe(3);
  stop();
});

test('goes on checking after the clock was set back', async () => {
  const network = open();
  const stop = network.start({ healthCheckIntervalMs: 1 });
  await vi.advanceTimersByTimeAsync(1_000);
  vi.setSystemTime(Date.now() - 86_400_000);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(countChecks()).toBe(2);
  stop();
});

test('follows the browser, and forgets a check that was under way', async () => {
  const network = open();
  network.start();
  const states: string[] = [];
  network.subscribe(({ state }) => states.push(state));
  const check = network.checkBackendHealth();
  browser.onLine = false;
  page.dispatchEvent(new Event('offline'));
  expect(await check).toMatchObject({ product: 'OFFLINE', reason: 'Browser reports offline.' });
  browser.onLine = true;
  page.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(states.at(-1)).toBe('online'));
  expect(states).toEqual(['offline', 'checking', 'online']);
});

test('a live connection that is back has a lost backend asked at once', async () => {
  const network = open();
  replies[restPath] = 0;
  await network.checkBackendHealth();
  replies[restPath] = 200;
  network.noteRealtime({ source: 'presence', health: 'healthy' });
  await vi.waitFor(() => expect(network.getSnapshot().state).toBe('online'));
});

test.each([restPath, functionsPath])(
  'one lost answer of %s ends nothing while the live connection holds',
  async path => {
    const network = open();
    network.noteRealtime({ source: 'presence', health: 'healthy' });
    replies[path] = 0;
    sent.mockImplementation(asked => {
      if (asked === path && sent.mock.calls.filter(([one]) => one === path).length > 1) replies[path] = 200;
    });
    expect(await network.checkBackendHealth()).toMatchObject({ product: 'ONLINE', offlineSince: null });
  },
);

test('one working channel is enough for realtime', async () => {
  const network = open();
  await network.checkBackendHealth();
  network.noteRealtime({ source: 'elsewhere', health: 'offline' });
  expect(network.getSnapshot().product).toBe('ONLINE');
  network.noteRealtime({ source: 'feed', health: 'offline' });
  expect(network.getSnapshot()).toMatchObject({
    product: 'LIMITED',
    state: 'degraded',
    reason: 'Core API is reachable. Realtime is limited.',
  });
  network.noteRealtime({ source: 'presence', health: 'healthy' });
  expect(network.getSnapshot()).toMatchObject({ product: 'ONLINE', state: 'online' });
  await network.checkBackendHealth();
  expect(countChecks()).toBe(1);
});
