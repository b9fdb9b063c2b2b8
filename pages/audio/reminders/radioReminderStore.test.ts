import { expect, test, vi } from 'vitest';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { radio_session_reminders } from '#local/backend/modules/audio/radioReminders.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { radioReminderStore } from './radioReminderStore.ts';

const world = openSmallWorld({ signedIn: 'ada' });
const { ada } = smallPeople;

/** A broadcast that Ada may wait for. */
function announce() {
  const { id: community_id } = foundCommunity(world.db, { kind: 'radio', owner_id: ada.id, name: 'Kettle radio' });
  const starts_at = '2030-01-01T14:00:00.000Z';
  const plan = { community_id, host_user_id: ada.id, title: 'Whistles', starts_at, status: 'scheduled' } as const;
  return { id: world.db(radio_sessions).insert(plan).id, startsAt: starts_at, status: 'scheduled' } as const;
}
const openReminders = () => createShell({ userId: ada.id, features: [], report: vi.fn() }).use(radioReminderStore);

test('whoever asks to be reminded before their reminders are there keeps the one that they have', async () => {
  const broadcast = announce();
  const { id: radio_session_id, startsAt, status } = broadcast;
  const known = { last_known_starts_at: startsAt, last_known_status: status };
  world.db(radio_session_reminders).insert({ radio_session_id, user_id: ada.id, ...known });
  const reminders = openReminders();
  expect(await reminders.toggle(broadcast, true)).toMatchObject({ ok: true });
  expect(reminders.getSnapshot()).toMatchObject([{ radioSessionId: radio_session_id }]);
  await reminders.toggle(broadcast, false);
  expect(world.db(radio_session_reminders).has({ radio_session_id })).toBe(false);
});

test('a reminder that was set while they were read stays', async () => {
  const broadcast = announce();
  const reminders = openReminders();
  await reminders.refresh();
  const { promise: rows, resolve } = Promise.withResolvers<object>();
  vi.spyOn(world.ada, 'from').mockReturnValueOnce({ select: () => ({ order: () => rows }) } as never);
  const reading = reminders.refresh();
  await reminders.toggle(broadcast, true);
  resolve({ data: [], error: null });
  await reading;
  expect(reminders.getSnapshot()).toMatchObject([{ radioSessionId: broadcast.id }]);
});

test('whoever awaits a broadcast is told of it, also when the word that this device may do so gets lost', async () => {
  const broadcast = announce();
  const reminders = openReminders();
  await reminders.toggle(broadcast, true);
  const [reminder] = reminders.getSnapshot();
  const claim = () => reminders.claimRadioReminderEvent(reminder!, broadcast, { kind: 'starts_soon', key: 'soon' });
  world.trouble.loseReply('POST /rest/v1/rpc/claim_radio_session_reminder_event', 1);
  expect([await claim(), await claim()]).toEqual([true, false]);
});
