import { expect, test } from 'vitest';
import { badgeArtwork, isBadgeKey, leaguePlaceArtwork } from './badgeArtwork.ts';

const options = { idPrefix: 'reward"><script>', locale: 'de' };

test.each([
  ['league_place_5', true],
  ['league_place_6', false],
  ['league_prestige_star', true],
  ['plan_pro', true],
  ['toString', false],
])('key %s: known %s, and drawn only then', (key, isKnown) => {
  expect(isBadgeKey(key)).toBe(isKnown);
  expect(badgeArtwork(key, options).startsWith('<svg')).toBe(isKnown);
});

test('the period shows only when asked for, and the prefix brings no markup along', () => {
  expect(leaguePlaceArtwork(1, 2, 2026, options)).not.toContain('2026');
  expect(leaguePlaceArtwork(1, 2, 2026, { ...options, label: true })).toContain('März 2026');
  const full = badgeArtwork('plan_plus', { ...options, label: true, variant: 'full', periodKey: '2026-13' });
  expect(full).not.toMatch(/2026|<script/);
});
