/*
 * Tries the relay with bare event emitters as pages and a fake clock. The tests follow a session
 * through lending, expiry, a change of owner and the end of its page, and count how often the
 * listener is told.
 */
import { EventEmitter } from 'node:events';
import type { WebContents } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createCompanionSessionRelay } from './companionSessionRelay.ts';

/**
 * In seconds, like `expiresAt`, whereas the clock is set in milliseconds.
 */
const now = 1_800_000_000;
const session = { accessToken: 'a.b-c.d_e', userId: '00000000-0000-4000-8000-00000000000a', expiresAt: now + 60 };
const openPage = () => new EventEmitter() as WebContents;
const notify = vi.fn();

beforeEach(() => void vi.useFakeTimers({ now: now * 1000 }));
afterEach(() => {
  vi.useRealTimers();
  notify.mockClear();
});

test('lends a session until it expires and tells of each change once', () => {
  const relay = createCompanionSessionRelay(notify);
  const page = openPage();
  // The extra token is dropped, which makes the next publish equal to this one, so nobody is told
  // again.
  expect(relay.publish(page, { ...session, refreshToken: 'secret' })).toBe(true);
  expect(relay.publish(page, session)).toBe(true);
  expect(relay.read()).toEqual(session);
  expect(notify).toHaveBeenCalledTimes(1);
  // A session is over in the very second it names. Expiry itself tells nobody, so the second
  // notification comes from publishing null.
  vi.setSystemTime((now + 60) * 1000);
  expect(relay.read()).toBeNull();
  expect(relay.publish(page, null)).toBe(true);
  expect(notify).toHaveBeenCalledTimes(2);
});

test('takes the session back when the page that lent it is gone', () => {
  const relay = createCompanionSessionRelay(notify);
  const [first, second] = [openPage(), openPage()];
  relay.publish(first, session);
  relay.publish(second, { ...session, expiresAt: now + 90 });
  // The first page no longer owns the session, so its end changes nothing. The three notifications
  // are two sessions and the loss of the second.
  first.emit('destroyed');
  expect(relay.read()).toMatchObject({ expiresAt: now + 90 });
  second.emit('destroyed');
  expect(relay.read()).toBeNull();
  expect(notify).toHaveBeenCalledTimes(3);
});

// Undefined isn't null and so doesn't end the lending. The shortened user id has 35 characters
// instead of 36.
test.each([
  undefined,
  { ...session, expiresAt: now },
  { ...session, expiresAt: now + 0.5 },
  { ...session, accessToken: 'a.b' },
  { ...session, accessToken: 'a.b.c.d' },
  { ...session, userId: session.userId.slice(1) },
])('refuses %j', value => {
  const relay = createCompanionSessionRelay(notify);
  relay.publish(openPage(), session);
  expect(relay.publish(openPage(), value)).toBe(false);
  expect(relay.read()).toEqual(session);
});
