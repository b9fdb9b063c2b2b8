import type { Backend } from '../backend/core/startBackend.ts';
import { community_events } from '../backend/modules/communities/events.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import type { Person } from './openPerson.ts';

export const minute = 60_000;

/** Puts an event of Ada's into the small world. */
export const planEvent = ({ db }: Backend, title: string, minutesFromNow: number, changes = {}) =>
  db(community_events).insert({
    community_id: small.community,
    title,
    starts_at: new Date(Date.now() + minutesFromNow * minute).toISOString(),
    created_by: smallPeople.ada.id,
    ...changes,
  });

export const openEvents = ({ page }: Person) => page.locator('[data-nav-key="events"]').click();
export async function openEvent(person: Person, title: string, filter = 'Upcoming') {
  await openEvents(person);
  const filters = person.page.getByRole('group', { name: 'Filter events' });
  await filters.getByRole('button', { name: filter }).click();
  await person.page
    .getByRole('region', { name: 'Events' })
    .getByRole('button', { name: new RegExp(title) })
    .click();
  await details(person).getByRole('heading', { name: title }).waitFor();
}
export const details = ({ page }: Person) => page.getByRole('complementary', { name: 'Event details' });

/** The button for an answer to the open event. */
export const answer = (person: Person, name: string) => details(person).getByRole('button', { name, exact: true });
export const isAnswered = (person: Person, name: string) =>
  details(person).getByRole('button', { name, exact: true, pressed: true }).waitFor();

/** Follows what somebody is told while they are elsewhere. */
export async function followNotice({ page }: Person, text: string) {
  await page.locator('.shell-bell').getByRole('button').click();
  await page
    .getByRole('dialog', { name: 'Notifications' })
    .getByRole('button', { name: new RegExp(text) })
    .click();
}
