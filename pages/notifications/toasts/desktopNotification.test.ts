import { expect, test } from 'vitest';
import { cleanActorName, parseDesktopNotificationCandidate } from './desktopNotification.ts';

test.each<[unknown, string]>([
  ['Ada\nLovelace ', 'Ada Lovelace'],
  ['a'.repeat(100), 'a'.repeat(80)],
  ['\u0000\u007f', 'Someone'],
  [7, 'Someone'],
])('%j is shown as %j', (actor_display_name, name) => {
  expect(cleanActorName({ actor_display_name })).toBe(name);
});

const row = { notification_id: 'n', notification_type: 'mention_received', created_at: '2026-01-01T00:00:00Z' };

test.each([
  [row, { id: 'n', type: 'mention_received', safeMetadata: {}, createdAt: row.created_at }],
  [{ ...row, notification_type: 'toString' }, undefined],
  [{ ...row, notification_id: 7 }, undefined],
  [null, undefined],
])('%j', (given, candidate) => {
  expect(parseDesktopNotificationCandidate(given)).toEqual(candidate);
});
