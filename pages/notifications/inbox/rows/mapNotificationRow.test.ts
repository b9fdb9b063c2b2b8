import { expect, test } from 'vitest';
import { renderLocalNotificationCopy } from '../localNotificationCopy.ts';
import { mapNotificationRow } from './mapNotificationRow.ts';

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
    ...{ title: 'Ada', preview: expected, context: 'Walks' },
  });
});
