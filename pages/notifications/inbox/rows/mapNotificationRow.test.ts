import { beforeAll, expect, test } from 'vitest';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import { renderLocalNotificationCopy } from '../localNotificationCopy.ts';
import { mapNotificationRow } from './mapNotificationRow.ts';

beforeAll(() => bringLanguage('de'));

test('whoever comes to an event reads where people meet now', async () => {
  const ids = { actor_id: null, community_id: null, channel_id: null, message_id: null, user_id: null };
  const row = { ...ids, id: '1', category: 'event', title: 'Hike', source_event_id: 'event-relocated:1' } as const;
  const place = { context_kind: 'event', context_label: 'Hikers', created_at: '2026-12-28T15:00:00Z', read_at: null };
  const safe_metadata = { starts_at: '2027-01-02T09:00:00Z', venue: 'Railway station' };
  const { localCopy } = mapNotificationRow({ ...row, ...place, preview: '', safe_metadata });
  expect(await renderLocalNotificationCopy(localCopy!, 'de')).toMatchObject({
    preview: 'Neuer Treffpunkt: Railway station',
  });
});

test('an invitation to a whole day names its date also to those further west', async () => {
  const ids = { actor_id: null, community_id: null, channel_id: null, message_id: null, user_id: null };
  const row = { ...ids, id: '1', category: 'event', title: 'Fair', source_event_id: 'event-invited:1' } as const;
  const place = { context_kind: 'event', context_label: '', created_at: '2026-12-28T15:00:00Z', read_at: null };
  const safe_metadata = { starts_at: '2099-07-02T21:00:00Z', time_zone: 'Europe/Istanbul' };
  const { localCopy } = mapNotificationRow({ ...row, ...place, preview: '', safe_metadata });
  const { preview } = await renderLocalNotificationCopy(localCopy!, 'en');
  expect(preview).toBe('You’re invited: Friday, Jul 3, 2099');
});

test.each([
  ['accepted', 'Du hattest recht. Die Entscheidung wurde aufgehoben.'],
  ['denied', 'Die Entscheidung bleibt bestehen.'],
])('whoever objected to a decision reads that it was %s', async (outcome, preview) => {
  const nothing = { actor_id: null, community_id: null, channel_id: null, message_id: null, user_id: null };
  const row = { ...nothing, id: '1', category: 'system', title: '', preview: '', read_at: null } as const;
  const source = { source_event_id: `moderation-appeal-${outcome}:1`, created_at: '2026-06-20T15:00:00Z' };
  const { localCopy } = mapNotificationRow({ ...row, ...source, context_kind: 'moderation', context_label: '' });
  expect(await renderLocalNotificationCopy(localCopy!, 'de')).toMatchObject({ preview });
});

test.each([
  ['call:1', 'Missed video call', 'Verpasster Videoanruf'],
  ['group-call:1', 'Missed voice call', 'Verpasster Anruf'],
  ['room-ring:1', 'Missed voice call', 'Verpasster Anruf'],
])('whoever missed %s reads so in their language', async (source_event_id, preview, expected) => {
  const nothing = { actor_id: null, community_id: null, channel_id: null, message_id: null, user_id: null };
  const row = { ...nothing, id: '1', category: 'dm', title: 'Ada', preview, source_event_id } as const;
  const place = { context_kind: 'dm', context_label: 'Walks', created_at: '2026-06-20T15:00:00Z', read_at: null };
  const { localCopy } = mapNotificationRow({ ...row, ...place });
  expect(await renderLocalNotificationCopy(localCopy!, 'de')).toMatchObject({
    title: 'Ada',
    preview: expected,
    context: 'Walks',
  });
});
