/*
 * Takes one radio broadcast from the founding of its community to its end, in a single long test
 * with Ada as host and Ben as listener. Most steps go through their windows, but the memberships
 * of Ben and Dora are written straight into the backend. Halfway through, both windows restart
 * while the broadcast is live, and Ada's restarts once more after the end, so what was stored is
 * checked as well as what was on screen.
 */
import { expect, test } from 'vitest';
import { communities, roles } from '../backend/modules/communities/communities.ts';
import { admit } from '../backend/modules/communities/founding.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });

const openRadio = ({ page }: Person) => page.locator('[data-nav-key="radio"]').first().click();
/** Until then its player says that it loads. */
const hears = ({ page }: Person) => page.getByText('Kettle FM · Live radio').waitFor();

test('Ada founds a station and goes live; Ben, who waited for it, listens and writes until she ends it, and both find all that after a restart', async () => {
  const { page } = ada;
  await page.getByRole('button', { name: 'Create community' }).first().click();
  await page.getByRole('radio', { name: /^Radio community/ }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Community name').fill('Kettle FM');
  // The name has to be found available before the form goes on.
  await page.getByText('Available').waitFor();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('checkbox', { name: /^I’ve checked/ }).click();
  await page.getByRole('button', { name: 'Create radio community' }).click();

  await page.getByRole('button', { name: 'New broadcast' }).click();
  await page.getByRole('textbox', { name: 'Title' }).fill('The long whistle');
  // The address of the backend is known only while it runs, so the stream is built from it. The
  // leading slash puts this path directly after the host.
  const stream = new URL('/functions/v1/station-sound', backend.address).href;
  await page.getByRole('textbox', { name: 'Address of the stream' }).fill(stream);
  await page.getByRole('button', { name: 'Plan broadcast' }).click();
  await page.getByRole('heading', { name: 'The long whistle' }).waitFor();

  // The community was made through the window, so its id is looked up by name. The heading of the
  // broadcast has appeared by now, so the row is there and `!` holds.
  const { id } = backend.db(communities).find({ name: 'Kettle FM' })!;
  admit(backend.db, id, smallPeople.ben.id);
  // Ben was admitted without a role, Dora gets the one of a host. She has no window here and is
  // needed only as somebody whom Ada can add to the team.
  const host = backend.db(roles).find({ community_id: id, name: 'Radio Host' })!;
  admit(backend.db, id, smallPeople.dora.id, host.id);
  await openRadio(ben);
  await ben.page.getByText('No live broadcast').waitFor();
  // A reminder is set while the broadcast is merely planned, so this has to happen before Ada goes
  // live.
  await ben.page.getByRole('button', { name: 'Remind me about The long whistle' }).click();
  await ben.page.getByRole('button', { name: 'Remove reminder for The long whistle' }).waitFor();
  await page.getByRole('button', { name: 'Go live' }).click();
  await ben.page.getByRole('button', { name: 'Listen', exact: true }).first().click();
  await hears(ben);
  await ben.page.getByRole('textbox', { name: 'Message #chat' }).fill('Longer, please');
  await ben.page.keyboard.press('Enter');
  await page.getByText('Longer, please').waitFor();
  await page.getByRole('button', { name: 'Options for Ben' }).click();
  await page.getByRole('menuitem', { name: 'Mute in the chat' }).click();
  await ben.page.getByText('The hosts have muted you.').waitFor();

  // From here on the test uses `ada.page` and `ben.page`, not the `page` taken at the start, which
  // belongs to the time before the restart.
  await Promise.all([ada.restart(), ben.restart()]);
  await openRadio(ben);
  await ben.page.getByRole('button', { name: 'Listen', exact: true }).first().click();
  await hears(ben);
  await ben.page.getByText('Longer, please').waitFor();
  // The mute has to hold after a restart too, together with the message written before it.
  await ben.page.getByText('The hosts have muted you.').waitFor();
  await openRadio(ada);
  await ada.page.getByRole('button', { name: 'Add to the team' }).click();
  await ada.page.getByRole('combobox', { name: 'Person' }).click();
  await ada.page.getByRole('option', { name: 'Dora' }).click();
  await ada.page.getByRole('dialog').getByRole('button', { name: 'Add', exact: true }).click();
  await ada.page.getByRole('button', { name: 'End broadcast' }).click();
  // Both buttons have the same name, so the second click is limited to the dialog that asks for
  // confirmation.
  await ada.page.getByRole('alertdialog').getByRole('button', { name: 'End broadcast' }).click();
  await ben.page.getByText('This broadcast has ended.').waitFor();
  await ben.page.getByText('No live broadcast').waitFor();

  await ada.restart();
  await openRadio(ada);
  await ada.page.getByText('Ended', { exact: true }).first().waitFor();
  await ada.page.getByText('Producer: Dora').waitFor();
  // The ended broadcast is awaited first. Without that, zero buttons could simply mean that the
  // page had not loaded yet.
  expect(await ada.page.getByRole('button', { name: 'Go live' }).count()).toBe(0);
});
