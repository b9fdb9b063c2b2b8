import { expect, test } from 'vitest';
import { isOutdated } from './followMemberships.ts';

test.each([
  ['2026-01-01T12:00:02Z', '2026-01-01T12:00:01+00:00', true],
  ['2026-01-01T12:00:02Z', '2026-01-01T12:00:02+00:00', false],
  ['2026-01-01T12:00:02Z', '2026-01-01T12:00:03+00:00', false],
  [undefined, '2026-01-01T12:00:01Z', false],
])('of a community as it was at %s, news of %s are outdated: %s', (updatedAt, updated_at, expected) => {
  expect(isOutdated({ updatedAt }, { updated_at })).toBe(expected);
});
