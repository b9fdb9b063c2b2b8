import { expect, test } from 'vitest';
import { community_event_reminders } from '../backend/modules/communities/eventReminders.ts';
import { community_event_rsvps, community_events, event_comments } from '../backend/modules/communities/events.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel } from './conversation.ts';
import { answer, details, followNotice, isAnswered, minute, openEvent, openEvents, planEvent } from './event.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';
import { voiceRooms } from './voiceRoom.ts';

const { ada, ben, dora, backend } = await journey({ people: ['ada', 'ben', 'dora'], seeds: [voiceRooms] });

const plan = (title: string, minutesFromNow: number, changes = {}) =>
  planEvent(backend, title, minutesFromNow, changes);
const stored = (title: string) => backend.db(community_events).find({ title })!;

/** Clocks of their own, until the next restart. */
async function moveTo({ page }: Person, timezoneId: string) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setTimezoneOverride', { timezoneId });
  await page.reload();
}

test('six in London is the same moment for a friend in New York, from the draft to the day itself', async () => {
  await Promise.all([moveTo(ada, 'Europe/Berlin'), moveTo(ben, 'America/New_York')]);
  await openEvents(ada);
  const { page } = ada;
  const wizard = page.getByRole('dialog', { name: /^New event/ });
  const goOn = () => wizard.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Create event' }).first().click();
  await wizard.getByLabel('Title').fill('Tea by the river');
  await goOn();
  await wizard.getByLabel('Timezone').fill('London');
  await page.getByRole('option', { name: 'Europe/London' }).click();
  await wizard.getByLabel('Starts').click();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Enter');
  await wizard.getByLabel('Time', { exact: true }).first().fill('18:00');
  await page.keyboard.press('Enter');
  await wizard.getByText('New event · Schedule').waitFor();
  await goOn();
  await wizard.getByText('New event · Location').waitFor();
  await goOn();
  // Her only one.
  await wizard.getByRole('combobox', { name: 'Community' }).filter({ hasText: 'Small world' }).waitFor();
  for (let step = 4; step < 8; step++) await goOn();
  await wizard.getByRole('button', { name: 'Save draft' }).click();
  await details(ada).getByText('Draft').waitFor();

  await ada.restart();
  await openEvent(ada, 'Tea by the river', 'Created');
  await details(ada).getByRole('button', { name: 'Publish' }).click();
  await openEvent(ben, 'Tea by the river');
  const start = new Date(stored('Tea by the river').starts_at);
  const clock = (timeZone: string) => start.toLocaleTimeString('en', { timeZone, timeStyle: 'short' });
  expect(clock('Europe/London')).toBe('6:00 PM');
  await details(ben).getByText(clock('America/New_York')).first().waitFor();
});

test('whoever is interrupted plans on, and all find the room once it begins', async () => {
  const { page } = dora;
  const wizard = page.getByRole('dialog', { name: /^New event/ });
  const goOn = () => wizard.getByRole('button', { name: 'Continue' }).click();
  const create = async () => {
    await openEvents(dora);
    await page.getByRole('button', { name: 'Create event' }).first().click();
  };
  await create();
  await wizard.getByLabel('Title').fill('Board games');
  await goOn();
  await wizard.getByText('New event · Schedule').waitFor();
  await page.reload();
  await create();
  await wizard.getByText('Board games').waitFor();
  await goOn();
  await wizard.getByRole('radio', { name: 'Voice room' }).click();
  await wizard.getByRole('combobox', { name: 'Voice room' }).filter({ hasText: 'hall' }).waitFor();
  await wizard.getByRole('button', { name: 'Publish' }).click();
  await details(dora).getByRole('heading', { name: 'Board games' }).waitFor();
  // The next who looks at events here begins with those that come.
  await enterChannel(dora);

  const starts_at = new Date(Date.now() + 10 * minute).toISOString();
  backend.db(community_events).update({ title: 'Board games' }, { starts_at, ends_at: null });
  await openEvent(ben, 'Board games');
  await details(ben).getByRole('button', { name: 'Go to the voice room' }).click();
  await ben.page.getByRole('heading', { name: 'hall' }).first().waitFor();
});

test('an event stays among those that somebody goes to while it goes on, is past afterwards, and comes again', async () => {
  const { id } = plan('Long table', 30);
  await openEvent(ben, 'Long table');
  await answer(ben, 'Going').click();
  await isAnswered(ben, 'Going');
  const begin = (minutesAgo: number) =>
    backend
      .db(community_events)
      .update({ id }, { starts_at: new Date(Date.now() - minutesAgo * minute).toISOString() });
  begin(5);
  await openEvent(ben, 'Long table', 'Going');
  await details(ben).getByText('Live').waitFor();
  begin(300);
  await openEvent(ben, 'Long table', 'Past');
  await details(ben).getByText('Ended').waitFor();

  await details(ben).getByRole('button', { name: 'Plan again' }).click();
  await ben.page.getByRole('dialog').getByRole('button', { name: 'Publish' }).click();
  await ben.page.getByRole('dialog').waitFor({ state: 'detached' });
  await details(ben).getByText('1 going').waitFor();
  const [last, next] = backend.db(community_events).where({ title: 'Long table' });
  const aWeekLater = new Date(Date.parse(last!.starts_at) + 7 * 24 * 60 * minute).toISOString();
  // To the minute, as clocks show it.
  expect(next!.starts_at.slice(0, 16)).toBe(aWeekLater.slice(0, 16));
});

test('whoever changes their mind finds the answers where they were', async () => {
  plan('Picnic', 45);
  await openEvent(ben, 'Picnic');
  await answer(ben, 'Going').hover();
  const place = await answer(ben, 'Going').boundingBox();
  await answer(ben, 'Maybe').click();
  await isAnswered(ben, 'Maybe');
  expect(await answer(ben, 'Going').boundingBox()).toEqual(place);
  await answer(ben, 'Going').click();
  await isAnswered(ben, 'Going');
  expect(await answer(ben, 'Going').boundingBox()).toEqual(place);
});

test('a corrected letter keeps a secret, and whoever is invited answers with one press', async () => {
  const before = plan('Suprise', 600, {
    visibility: 'secret',
    event_type: 'tournament',
    location_type: 'physical',
    location_data: { venueName: 'Pier 4' },
    cover_image: `${smallPeople.ada.id}/cake.png`,
    timezone: 'Europe/London',
  });
  await enterChannel(ben);
  await openEvent(ada, 'Suprise');
  await details(ada).getByRole('button', { name: 'Edit' }).click();
  await ada.page.getByRole('dialog').getByLabel('Title').fill('Surprise');
  await ada.page.getByRole('button', { name: 'Save changes' }).click();
  await details(ada).getByRole('heading', { name: 'Surprise' }).waitFor();
  await details(ada).getByLabel('Invite by email').fill('ben@corvela.test');
  await ada.page.keyboard.press('Enter');

  await followNotice(ben, 'Surprise');
  await ben.page.getByText('Pier 4').waitFor();
  await openEvent(ben, 'Surprise', 'Invites');
  await answer(ben, 'Going').click();
  const comment = details(ben).getByRole('textbox', { name: 'Add a comment' });
  await comment.fill('I bring the candles');
  // What is answered leaves the invitations, but not whoever is writing below it.
  const invitations = ben.page.getByRole('region', { name: 'Events' });
  await invitations.getByRole('button', { name: /Surprise/ }).waitFor({ state: 'detached' });
  await comment.press('Enter');
  await details(ben).getByRole('listitem').filter({ hasText: 'I bring the candles' }).waitFor();
  await isAnswered(ben, 'Going');
  expect(backend.db(event_comments).find({ content: 'I bring the candles' })?.event_id).toBe(before.id);
  await ada.restart();
  await openEvent(ada, 'Surprise');
  await details(ada).getByText('1 going').waitFor();
  expect(stored('Surprise')).toEqual({ ...before, title: 'Surprise', updated_at: expect.any(String) });
  await openEvents(dora);
  await dora.page
    .getByRole('button', { name: /Tea by the river/ })
    .first()
    .waitFor();
  expect(await dora.page.getByText('Surprise').count()).toBe(0);
});

test('a shared event is answered where it is read, and says when that didn’t work', async () => {
  plan('Kites', 120);
  await enterChannel(ben);
  await openEvent(ada, 'Kites');
  await details(ada).getByRole('button', { name: 'Share' }).click();
  await ada.page.getByRole('menuitem', { name: /Send to a channel/ }).click();
  await ada.page.getByLabel('Note').fill('Who holds the string?');
  await ada.page.getByRole('dialog').getByRole('button', { name: 'Share' }).click();

  const card = () => ben.page.getByRole('article', { name: 'Event: Kites' });
  const mend = backend.trouble.refuse('rpc/set_community_event_rsvp', 503);
  await card().getByRole('button', { name: "I'm going" }).click();
  await card().getByText("Couldn't save your RSVP").waitFor();
  mend();
  await card().getByRole('button', { name: "I'm going" }).click();
  await card().getByText("You're going").waitFor();
  await ben.restart();
  await enterChannel(ben);
  await card().getByText("You're going").waitFor();
});

test('people are reminded of the time that holds, and of nothing that is off', async () => {
  const reminder = { user_id: smallPeople.ben.id, minutes_before: 15 };
  for (const title of ['Moved', 'Called off']) {
    const { id: event_id, starts_at } = plan(title, 25);
    const remind_at = new Date(Date.parse(starts_at) - 15 * minute).toISOString();
    backend.db(community_event_rsvps).insert({ event_id, user_id: smallPeople.ben.id, status: 'going' });
    backend.db(community_event_reminders).insert({ event_id, ...reminder, remind_at });
  }
  await enterChannel(ben);
  await openEvent(ada, 'Called off');
  await details(ada).getByRole('button', { name: 'Cancel event' }).click();
  await ada.page.getByLabel('Cancel reason').fill('No wind');
  await ada.page.getByRole('button', { name: 'Cancel event' }).last().click();
  await openEvent(ada, 'Moved');
  await details(ada).getByRole('button', { name: 'Edit' }).click();
  // A quarter of an hour earlier.
  await ada.page.getByRole('dialog').getByLabel('Time', { exact: true }).first().press('ArrowDown');
  await ada.page.getByRole('button', { name: 'Save changes' }).click();

  await ben.page.locator('.shell-bell').getByRole('button').click();
  const inbox = ben.page.getByRole('dialog', { name: 'Notifications' });
  await inbox.getByText('Begins soon').waitFor();
  expect(await inbox.getByText('Begins soon').count()).toBe(1);
  await inbox.getByRole('button', { name: /^Called off This event is cancelled/ }).waitFor();
});
