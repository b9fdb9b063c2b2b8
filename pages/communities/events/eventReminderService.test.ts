import { expect, test, vi } from 'vitest';
import { community_event_reminders } from '#local/backend/modules/communities/eventReminders.ts';
import { community_events } from '#local/backend/modules/communities/events.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createEventReminderService } from './eventReminderService.ts';

const world = openSmallWorld();

function plan(wait: number) {
  const starts_at = new Date(Date.now() + wait).toISOString();
  const event = { community_id: small.community, title: 'Walk', starts_at, created_by: smallPeople.ada.id };
  return world.db(community_events).insert(event);
}

test('people turn on and off only their own reminder', async () => {
  const { id, starts_at } = plan(3_600_000);
  const [ben, dora] = [world.ben, world.dora].map(client => createEventReminderService({ getClient: () => client }));
  for (const person of [ben, dora]) expect(await person?.set(id, true)).toMatchObject({ ok: true });
  expect(await ben?.set(id, false)).toMatchObject({ ok: true });
  const left = world.db(community_event_reminders).where();
  expect(left.map(({ user_id, remind_at }) => [user_id, Date.parse(starts_at) - Date.parse(remind_at)])).toEqual([
    [smallPeople.dora.id, 15 * 60_000],
  ]);
});

test('whoever asks for it when it begins soon is reminded when it begins', async () => {
  const { id, starts_at } = plan(1_500);
  await createEventReminderService({ getClient: () => world.ben }).set(id, true);
  const heard = () => world.db(notifications).where({ recipient_id: smallPeople.ben.id, resource_id: id });
  await vi.waitFor(() => expect(heard()).toMatchObject([{ notification_type: 'event_begins' }]), 8_000);
  expect(heard()[0]!.created_at >= starts_at).toBe(true);
  const { showsCard } = createEventReminderService({ getClient: () => world.ben });
  expect([await showsCard(id), await showsCard(plan(3_600_000).id)]).toEqual([
    { ok: true, data: true },
    { ok: true, data: false },
  ]);
});
