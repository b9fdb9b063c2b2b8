import { expect, test } from 'vitest';
import { renderLocalNotificationCopy } from '../localNotificationCopy.ts';
import { mapNotificationRow } from './mapNotificationRow.ts';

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
