/*
 * Plays the system towards the deep link service: a fake `onOpen` captures the service's listener
 * in `open`, and calling that delivers a link from outside. What comes out is gathered in `read`
 * through `add`. Several services in one test stand for restarts, with local storage as the thing
 * they share. Fake time starts at `friday`, and the last test swaps the host for a browser page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import type { DeepLinkAction } from './deepLink.ts';
import { createDeepLinkService } from './deepLinkService.ts';

/**
 * Eight characters is the shortest code that the mail reader takes.
 */
const recovery = 'zuvan://auth/reset-password?code=12345678';
const read: DeepLinkAction[] = [];
const add = (link: DeepLinkAction) => void read.push(link);
const end = vi.fn();
let open: (link: string) => void;

beforeEach(() => {
  read.length = 0;
  // Each service that starts overwrites `open`, so a link goes to the one started last.
  const onOpen = vi.fn((listener: typeof open) => {
    open = listener;
    return end;
  });
  vi.stubGlobal('window', { zuvanDesktop: { deepLinks: { onOpen } } });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('keeps the last sixteen links, each once, until somebody reads them', () => {
  const service = createDeepLinkService();
  const stop = service.startNativeListener();
  expect(service.startNativeListener()).toBe(stop);
  for (let number = 1; number <= 17; number += 1) open(`zuvan://dm/${number}`);
  open('zuvan://dm/17');
  open('zuvan://settings');
  const stopReading = service.readPlaces(add);
  // `dm/1` fell out when the seventeenth came. The repeated `dm/17` and the unknown `settings`
  // took no place, so 2 to 17 remain.
  expect(read.map(link => 'conversationId' in link && link.conversationId)).toEqual(
    Array.from({ length: 16 }, (_, at) => `${at + 2}`),
  );
  open('zuvan://friends');
  expect(read.at(-1)).toEqual({ type: 'friends' });
  stopReading();
  open('zuvan://friends');
  // Sixteen waiting links and one live one; the link after `stopReading` isn't added.
  expect(read).toHaveLength(17);
  stop();
  expect(end).toHaveBeenCalledTimes(1);
});

const [mira, ben] = ['mira', 'ben'].map(id => ({ id, email: `${id}@example.com` }));
const friday = new Date('2026-05-01T20:00:00Z');
/**
 * Counts from `friday`, not from the time set before.
 */
const hoursLater = (hours: number) => vi.setSystemTime(friday.getTime() + hours * 3_600_000);

/** What an application that starts now has for this person. */
function arrive(guest: typeof mira) {
  const service = createDeepLinkService();
  service.startNativeListener();
  service.admit(guest);
  // A link without a code would show here as `false`, so the lists below also prove that `friends`
  // didn't outlast the restart.
  return [...service.waitingPlaces.getSnapshot().values()].map(link => 'code' in link && link.code);
}

test('an invitation waits for whoever registers to use it, through every restart, and for nobody else', () => {
  vi.useFakeTimers({ now: friday });
  stubLocalStorage();
  createDeepLinkService().startNativeListener();
  open('zuvan://invite/board-games');
  open('zuvan://friends');
  const form = createDeepLinkService();
  form.startNativeListener();
  // The space and the capital are deliberate: this must still match Mira's plain address.
  form.reservePlaces(' Mira@example.com');
  expect(arrive(ben)).toEqual([]);
  hoursLater(60);
  // Arriving alone doesn't use the invitation up, so Mira finds it twice. Reading it does, as the
  // end of the test shows.
  expect([arrive(mira), arrive(ben), arrive(mira)]).toEqual([['board-games'], [], ['board-games']]);
  const service = createDeepLinkService();
  service.startNativeListener();
  service.admit(mira);
  service.readPlaces(add);
  expect(read).toEqual([{ type: 'invite', code: 'board-games' }]);
  expect(arrive(mira)).toEqual([]);
});

test('an invitation that nobody registered for is the next person’s for a day', () => {
  vi.useFakeTimers({ now: friday });
  stubLocalStorage();
  createDeepLinkService().startNativeListener();
  open('zuvan://invite/board-games');
  hoursLater(25);
  expect(arrive(ben)).toEqual([]);
  open('zuvan://invite/board-games');
  // The second link came at hour 25, so it is 23 hours old here.
  hoursLater(48);
  expect(arrive(ben)).toEqual(['board-games']);
});

test('only the system can bring a link that signs somebody in', () => {
  const service = createDeepLinkService();
  service.startNativeListener();
  service.readPlaces(add);
  service.readSignIns(add);
  expect(service.handleDeepLink('zuvan://friends').ok).toBe(true);
  expect(service.handleDeepLink(recovery).ok).toBe(false);
  open(recovery);
  expect(read).toEqual([{ type: 'friends' }, { type: 'passwordRecovery', code: '12345678' }]);
});

test('in a browser the page’s own address brings somebody back, once', () => {
  const replaceState = vi.fn();
  vi.stubGlobal('window', {});
  vi.stubGlobal('history', { state: 'kept', replaceState });
  vi.stubGlobal('document', { documentElement: { dataset: { runtime: 'web' } } });
  vi.stubGlobal('location', new URL('http://localhost:4000/auth/verify-email?token_hash=12345678'));
  const service = createDeepLinkService();
  service.startNativeListener();
  // A second start must not read the address again; `replaceState` would then have two calls.
  service.startNativeListener();
  service.readSignIns(add);
  expect(read).toEqual([{ type: 'emailVerification', tokenHash: '12345678', authType: 'signup' }]);
  expect(replaceState.mock.calls).toEqual([['kept', '', '/auth/verify-email?app=1']]);
});
