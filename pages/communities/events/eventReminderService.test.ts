import { expect, test } from 'vitest';
import { community_event_reminders } from '../../../local/backend/modules/communities/eventReminders.ts';
import { community_events } from '../../../local/backend/modules/communities/events.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { createEventReminderService } from './eventReminderService.ts';

const world = openSmallWorld();

test('people turn on and off only their own reminder', async () => {
  const starts_at = new Date(Date.now() + 3_600_000).toISOString();
  const event = { community_id: small.community, title: 'Walk', starts_at, created_by: smallPeople.ada.id };
  const { id } = world.db(community_events).insert(event);
  const [ben, dora] = [world.ben, world.dora].map(client => createEventReminderService({ getClient: () => client }));
  for (const person of [ben, dora]) expect(await person?.set(id, true)).toMatchObject({ ok: true });
  expect(await ben?.set(id, false)).toMatchObject({ ok: true });
  const left = world.db(community_event_reminders).where();
  expect(left.map(({ user_id, remind_at }) => [user_id, Date.parse(starts_at) - Date.parse(remind_at)])).toEqual([
    [smallPeople.dora.id, 15 * 60_000],
  ]);
});
