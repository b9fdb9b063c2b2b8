/*
 * Follows a friendship between two open pages from request to removal, refusal and blocking, and
 * ends with a long list of friends. What one person does is checked on the other's page, mostly by
 * waiting for it to arrive there. Further devices and people act through `signInElsewhere` and
 * backend calls, without a page of their own. The order matters: friendships, search texts and
 * blocks carry over from one test to the next.
 */
import { expect, test } from 'vitest';
import { profiles } from '../backend/modules/people/profiles.ts';
import { friendshipOf, friendships } from '../backend/modules/people/relations.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { openSettings } from './account.ts';
import { signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general' });

const openFriends = ({ page }: Person) => page.locator('[data-nav-key="friends"]').click();
const search = ({ page }: Person) => page.getByPlaceholder('Search by name, full name or username');
const group = ({ page }: Person, name: string) => page.getByRole('region', { name, exact: true });
/**
 * Finds the tile by the button for the profile inside it, not by loose text, so a name that
 * appears elsewhere on the page isn't taken for the person.
 */
const friend = (person: Person, name: string) =>
  person.page.locator('.people-tile', { has: person.page.getByRole('button', { name: `View ${name}’s profile` }) });
const choose = async (person: Person, name: string, action: string) => {
  await friend(person, name).click({ button: 'right' });
  await person.page.getByRole('menuitem', { name: action }).click();
};

test('a request is seen wherever one is, answered in the inbox, and makes friends on both sides', async () => {
  await openFriends(ben);
  await search(ben).fill('ad');
  await friend(ben, 'Ada').getByRole('button', { name: 'Add friend' }).click();
  await friend(ben, 'Ada').getByRole('button', { name: 'Request pending' }).waitFor();
  // She reads a channel meanwhile.
  await ada.page.locator('[data-nav-key="friends"]').getByText('1').waitFor();
  await ada.page.locator('.shell-bell').getByRole('button').click();
  await ada.page.getByRole('dialog', { name: 'Notifications' }).getByRole('button', { name: 'Accept' }).click();
  await ada.page.keyboard.press('Escape');
  // The search text would otherwise stay, and the groups are looked for next.
  await search(ben).fill('');
  await openFriends(ada);
  for (const [person, name] of [
    [ada, 'Ben'],
    [ben, 'Ada'],
  ] as const) {
    await group(person, 'Online now').getByText(name, { exact: true }).waitFor();
  }
  // The `^` belongs to the first alternative alone: a name that begins with `Change visibility`
  // fits, and so does one with `Online` anywhere. Several buttons can match, so the first is
  // taken.
  await ben.page
    .getByRole('button', { name: /^Change visibility|Online/ })
    .first()
    .click();
  await ben.page.getByRole('menuitemradio', { name: 'Away' }).click();
  await friend(ada, 'Ben').getByText('Away').waitFor();
});

test('a favourite is one after a restart, too', async () => {
  await friend(ada, 'Ben').hover();
  await friend(ada, 'Ben').getByRole('button', { name: 'Add to favorites' }).click();
  await ada.restart();
  await openFriends(ada);
  await friend(ada, 'Ben').getByRole('button', { name: 'Remove from favorites' }).waitFor();
});

test('lists stay while the backend fails, and are live again by themselves', async () => {
  const mend = backend.trouble.refuse('rpc/list_friend_relationship_state', 500);
  backend.trouble.closeChannels();
  await ada.page.getByText('Friend information could not refresh').waitFor();
  // Ben was in the list before the refusal and has to stay visible beside the message that
  // refreshing failed.
  await friend(ada, 'Ben').waitFor();
  mend();
  const cem = await signInElsewhere(backend, 'cem');
  // Sent after the mending and from outside Ada's page. She presses nothing, so Cem can appear
  // only if her page has picked up news again by itself.
  await cem.rpc('send_friend_request', { target_user_id: smallPeople.ada.id });
  await group(ada, 'Requests').getByText('Cem', { exact: true }).waitFor();
  await ada.page.getByText('Friend information could not refresh').waitFor({ state: 'detached' });
});

test('somebody who was removed stays away, however slow the answers are, and waits a day after a refusal', async () => {
  // Slows the answers about friendships while the removal runs, so that an old list arriving late
  // would have the chance to bring Ben back.
  const mend = backend.trouble.delay('rpc/list_friend_relationship_state', 600);
  await choose(ada, 'Ben', 'Remove friend');
  await ada.page.getByRole('alertdialog').getByRole('button', { name: 'Remove friend' }).click();
  await friend(ada, 'Ben').waitFor({ state: 'detached' });
  await friend(ben, 'Ada').waitFor({ state: 'detached' });
  mend();
  await search(ben).fill('ada');
  const ask = friend(ben, 'Ada').getByRole('button', { name: 'Add friend' });
  await ask.click();
  const request = group(ada, 'Requests').getByRole('listitem').filter({ hasText: '@ben' });
  await request.getByRole('button', { name: 'Decline' }).click();
  // After the refusal the button is offered again; it is the second press that meets the waiting
  // time.
  await ask.waitFor();
  // The waiting starts before the click, so a message that shows just briefly isn't missed.
  await Promise.all([ben.page.getByText('You can ask again after 24 hours').waitFor(), ask.click()]);
  expect(await friend(ada, 'Ben').count()).toBe(0);
});

test('whoever is blocked on one device is gone from the other once it starts, and finds the person no more', async () => {
  await search(ada).fill('be');
  await friend(ada, 'Ben').waitFor();
  const otherDevice = await signInElsewhere(backend, 'ada');
  await otherDevice.rpc('block_user', { target_user_id: smallPeople.ben.id });
  // The field still holds `ada` from the test before. Emptying it first makes the same word a
  // change, and so a new search.
  await search(ben).fill('');
  await search(ben).fill('ada');
  await ben.page.getByText('No available profile found').waitFor();
  await ada.restart();
  await openFriends(ada);
  await search(ada).fill('ben');
  // The restarted page has to know of a block that was set on another device.
  await ada.page.getByText('No available profile found').waitFor();

  // The settings are the way back.
  await openSettings(ada, 'Privacy & Safety');
  await ada.page.getByRole('button', { name: 'Unblock' }).click();
  await ada.page.getByText('If someone bothers you').waitFor();
  await ada.page.keyboard.press('Escape');
  await search(ada).fill('be');
  // Unblocking makes Ben findable again, but doesn't restore a friendship: he is offered as
  // somebody to add.
  await friend(ada, 'Ben').getByRole('button', { name: 'Add friend' }).waitFor();
});

test('more faces are there before somebody has scrolled to the last one', async () => {
  // Written straight into the tables, each with a profile and a friendship to Ada; the restart
  // below makes her page read them.
  for (let number = 1; number <= 100; number++) {
    const id = crypto.randomUUID();
    backend.db(profiles).insert({ id, username: `friend.${number}`, display_name: `Friend ${number}` });
    backend.db(friendships).insert(friendshipOf(smallPeople.ada.id, id));
  }
  await ada.restart();
  await openFriends(ada);
  const faces = ada.page.locator('.people-tile');
  // Tells how far the last drawn tile reaches below the window, in tile heights. With its lower
  // edge at 1700, a window 900 high and tiles of 80, that is (1700 - 900) / 80 = 10.
  const rowsBelow = () =>
    faces.last().evaluate(face => (face.getBoundingClientRect().bottom - innerHeight) / face.clientHeight);
  await expect.poll(rowsBelow).toBeGreaterThan(0);
  const drawn = await faces.count();
  // Scrolls one tile height less than that distance: for 10 rows 9 × 80 = 720, which leaves the
  // lower edge at 980, still 80 below the window. More tiles therefore have to be drawn before the
  // last one has come into view.
  await faces.last().evaluate(
    (face, rows) => {
      face.closest('.ui-scroll-view')!.scrollTop += (rows - 1) * face.clientHeight;
    },
    await rowsBelow(),
  );
  await expect.poll(() => faces.count()).toBeGreaterThan(drawn);
});
