/*
 * Plays what people can do with and to each other: look at a card, become friends, block, follow,
 * report and ban. Ada and Ben have windows, while Dora acts through a client. Helpers find the
 * cards, members and messages, and each test checks in one window what was done in another or in
 * the backend. The order counts: the greeting said at first is what vanishes under a block later,
 * and the friendship is made before that block ends it.
 */
import { expect, test } from 'vitest';
import { cardOf, manage, memberEntry, openCard } from './community.ts';
import { chooseForMessage, messageOf, say } from './conversation.ts';
import { sayElsewhere, signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general' });

test('the card of a person opens from the members and from a message, and gives the focus back', async () => {
  const card = await openCard(ada, 'Ben');
  await card.getByText('@ben').waitFor();
  await ada.page.keyboard.press('Escape');
  await card.waitFor({ state: 'detached' });

  await say(ben, 'Hello Ada');
  const author = messageOf(ada, 'Hello Ada').getByRole('button', { name: 'Ben' }).last();
  // Opened by key, so the focus stands on this button beforehand. That gives the card something
  // definite to return to.
  await author.press('Enter');
  await card.getByRole('button', { name: 'Add friend' }).waitFor();
  await ada.page.keyboard.press('Escape');
  // Closing the card and moving the focus needn't happen in one go, so this is asked until it
  // holds.
  await expect.poll(() => author.evaluate(button => button === document.activeElement)).toBe(true);
});

test('the card keeps its size while the details are on their way', async () => {
  // Holds the details back for 700 milliseconds. The name is there earlier, which leaves time to
  // measure the card before they come.
  const mend = backend.trouble.delay('rpc/get_profile_domain_v1', 700);
  const card = await openCard(ada, 'Dora');
  await card.getByText('@dora').waitFor();
  const measure = () => card.evaluate(({ clientHeight }) => clientHeight);
  const early = await measure();
  await card.getByText('On Corvela since').waitFor();
  // The two heights have to be equal to the pixel. A card that grew with its details would move
  // under the pointer.
  expect(await measure()).toBe(early);
  mend();
  await ada.page.keyboard.press('Escape');
});

test('who is there for friends only shows others nothing, from the next look on', async () => {
  const dora = await signInElsewhere(backend, 'dora');
  const { data } = await dora.rpc('get_own_profile_privacy_v3');
  // Saving takes all the settings at once. The present values are read first and sent back under
  // another prefix, show_x as next_show_x, so that nothing but the visibility changes.
  const parts = Object.entries(data[0]).filter(([name]) => name.startsWith('show_'));
  const show = (next_visibility: string) =>
    dora.rpc('update_profile_privacy_v3', {
      next_visibility,
      ...Object.fromEntries(parts.map(([name, isShown]) => [`next_${name}`, isShown])),
    });
  // Goes from friends to everyone, in this order, so that Dora's card is open to all again for
  // whoever looks next.
  for (const [visibility, text] of [
    ['friends', 'This profile is private.'],
    ['everyone', 'On Corvela since'],
  ] as const) {
    // An error is returned and not thrown, and unchecked it would look like a card with the wrong
    // text.
    expect((await show(visibility)).error).toBeNull();
    const card = await openCard(ada, 'Dora');
    await card.getByText(text).waitFor();
    await ada.page.keyboard.press('Escape');
  }
});

test('two people become friends', async () => {
  await (await openCard(ada, 'Ben')).getByRole('button', { name: 'Add friend' }).click();
  await (await openCard(ben, 'Ada')).getByRole('button', { name: 'Accept' }).click();
  for (const [person, name] of [
    [ada, 'Ben'],
    [ben, 'Ada'],
  ] as const) {
    // Both cards are still open from the two presses above. Ada's has to change as well, though it
    // was Ben who accepted.
    await cardOf(person, name).getByText('Friends', { exact: true }).waitFor();
    await person.page.keyboard.press('Escape');
  }
});

test('what a blocked person wrote is gone, until they are unblocked', async () => {
  const { page } = ada;
  await memberEntry(ada, 'Ben').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Block user' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm block' }).click();
  // The message was on the screen already, so it has to be taken out of the running window and not
  // just left out at the next loading.
  await page.getByText('Hello Ada').waitFor({ state: 'detached' });

  const card = await openCard(ada, 'Ben');
  await card.getByRole('button', { name: 'Unblock' }).click();
  await page.getByText('Hello Ada').waitFor();
  // Unblocking brings the message back but not the friendship: the card offers to add a friend
  // again.
  await card.getByRole('button', { name: 'Add friend' }).waitFor();
  await page.keyboard.press('Escape');
});

test('somebody from nowhere near is found by name', async () => {
  const { page } = ada;
  await page.keyboard.press('Control+K');
  await page.keyboard.type('cem');
  // Enter picks from the results, so they have to be there before it is pressed.
  await page.getByRole('option', { name: 'Cem' }).waitFor();
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Cem' }).waitFor();
  await page.getByRole('group', { name: 'Profile actions' }).getByRole('button', { name: 'Follow' }).click();
  await page.getByRole('button', { name: '1 follower' }).waitFor();
  // Leaves the profile for the channel, where the next test needs the list of members.
  await page.getByRole('button', { name: 'Back' }).click();
});

test('a report reaches the moderators, who ban somebody and let them back in', async () => {
  const { page } = ada;
  // Two reports come from Ben, one about Dora herself and one about her message. Each has to reach
  // the moderators in its own form.
  await memberEntry(ben, 'Dora').click({ button: 'right' });
  await ben.page.getByRole('menuitem', { name: 'Report user' }).click();
  await ben.page.getByRole('radio', { name: /^Spam/ }).click();
  await ben.page.getByRole('button', { name: 'Send report' }).click();
  await ben.page.getByText('Report received').waitFor();
  await ben.page.keyboard.press('Escape');
  await sayElsewhere(await signInElsewhere(backend, 'dora'), 'Cheap lamps, write me');
  await chooseForMessage(ben, 'Cheap lamps', 'Report message');
  await ben.page.getByRole('radio', { name: /^Spam/ }).click();
  await ben.page.getByRole('button', { name: 'Send report' }).click();
  await ben.page.getByText('Report received').waitFor();

  // The one banned is Ben, who reported, and not Dora. His reports have to stay with the
  // moderators although he is gone.
  await memberEntry(ada, 'Ben').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Ban member' }).click();
  await page.getByLabel('Reason').fill('Tells on others');
  await page.getByRole('button', { name: 'Ban this member' }).click();
  await memberEntry(ada, 'Ben').waitFor({ state: 'detached' });

  await manage(ada, 'Moderation');
  const first = page.locator('.communities-report-item');
  // The parts stand on separate lines, which a plain dot wouldn't cross. The pattern also fixes
  // their order: person, quoted message, reason.
  expect(await first.innerText()).toMatch(/Dora[\s\S]*“Cheap lamps, write me”[\s\S]*Spam or scam/);
  await page.getByText('Spam or scam · Person').waitFor();
  await page.getByRole('button', { name: 'Lift ban' }).click();
  // The dialog comes after the rest of the page, so the last field called Reason is the one in it.
  // Its button is sought within the dialog, since the list has one of the same name.
  await page.getByLabel('Reason').last().fill('Had a point');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Lift ban' }).click();
  // The section goes when there is nobody left to list, which shows that Ben's ban was lifted.
  await page.getByText('Bans and timeouts').waitFor({ state: 'detached' });
});
