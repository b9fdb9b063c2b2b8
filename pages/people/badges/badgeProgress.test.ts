import { expect, test } from 'vitest';
import { findNextGoal, parseRewardProgress } from './badgeProgress.ts';

const events = { rule: 'good_host', metric: 'events', unit: 'events', period: 'total', status: 'counting' };
const hosted = { ...events, current: 3, target: 5 };
const place = { ...events, rule: 'support_league', metric: 'rank', unit: 'place', current: 1, target: 5 };
const streak = { ...events, rule: 'on_air_6', metric: 'streak', unit: 'months', current: 5, target: 6 };
const accuracy = {
  ...events,
  rule: 'trusted_reporter',
  metric: 'accuracy',
  unit: 'percent',
  current: 99.5,
  target: 90,
};

test.each<[string, unknown, boolean]>([
  ['nothing yet', [], true],
  ['several goals', [hosted, place, streak, accuracy], true],
  ['more than it takes', [{ ...hosted, current: 7 }], true],
  ['the same twice', [hosted, hosted], false],
  ['half an event', [{ ...hosted, current: 2.5 }], false],
  ['fewer than none', [{ ...hosted, current: -1 }], false],
  ['what only the backend knows', [{ ...hosted, rule: 'hosts_8', unit: 'count', period: '2026-Q3', target: 8 }], true],
  ['nothing to reach', [{ ...hosted, target: 0 }], false],
  ['a place before the first', [{ ...place, current: 0 }], false],
  ['months that another rule counts', [{ ...streak, target: 12 }], false],
  ['more than all', [{ ...accuracy, current: 100.5 }], false],
  ['a goal of tomorrow', [{ ...hosted, metric: 'likes' }], false],
  ['no list', undefined, false],
])('takes progress whole or not at all: %s', (_, items, isTaken) => {
  expect(parseRewardProgress({ items }) !== undefined).toBe(isTaken);
});

test('the next goal is the one with the least left, unless it waits for the service', () => {
  const progress = parseRewardProgress({ items: [place, hosted, { ...streak, current: 6, status: 'pending' }] })!;
  expect(findNextGoal(progress)?.metric).toBe('events');
});
