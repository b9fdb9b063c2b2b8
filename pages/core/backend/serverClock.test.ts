import { expect, test } from 'vitest';
import { createServerClock } from './serverClock.ts';

const noon = Date.parse('2026-03-01T12:00:00Z');
const fiveMinutes = 300_000;

test('knows the backend’s time on a computer that runs ahead, from its session and from what was written just now', () => {
  const clock = createServerClock(() => noon + fiveMinutes);
  expect(clock.now()).toBe(noon + fiveMinutes);

  const end = noon / 1000 + 3600;
  const token = `head.${btoa(JSON.stringify({ exp: end }))}.signature`;
  clock.compare({ access_token: token.replaceAll('=', ''), expires_at: end + 300 });
  expect(clock.now()).toBe(noon);
  expect(clock.toOwnTime('2026-03-01T12:00:00Z')).toBe(noon + fiveMinutes);

  const followers = [clock.follow(), clock.follow()];
  for (const written of ['2026-03-01T12:00:01Z', 'soon']) followers[0]!(written);
  expect(clock.now()).toBe(noon + 1000);
  for (const [written, wasFarOff] of [
    ['2026-03-01T12:00:02Z', false],
    ['2026-03-01T12:05:00Z', true],
    ['2026-03-01T12:05:01Z', false],
  ] as const) {
    expect(followers.map(learn => learn(written))).toEqual([wasFarOff, wasFarOff]);
  }

  // Answers say it to the second: nothing is gained while the clock is about right.
  clock.hear('Sun, 01 Mar 2026 12:05:02 GMT');
  expect(clock.now()).toBe(noon + fiveMinutes + 1000);
  clock.hear('Sun, 01 Mar 2026 14:00:00 GMT');
  expect(clock.now()).toBe(noon + 7_200_000);
});
