/*
 * Plays two duties of those who run the service: deciding on an objection to a ban, and losing the
 * right to decide. Ada bans through a client, Ben objects in his window, and Dora answers in the
 * operations center of hers, so each step waits for what another person's step has sent through
 * the backend. The second test goes on in the same windows and needs Dora back outside the center,
 * which is why the first one ends by leaving it.
 */
import { expect, test } from 'vitest';
import { currentTime } from '../backend/core/schema.ts';
import { operator_roles } from '../backend/modules/operator/operators.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { openSettings } from './account.ts';
import { signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

/** Nobody has agreed yet how people read what was decided about them, and why. */
const { ben, dora, backend } = await journey({ people: ['ben', 'dora'], agreed: false });
const ada = await signInElsewhere(backend, 'ada');

test('who is banned reads why, objects, and hears that an operator has taken it back, also after a restart', async () => {
  const bell = () => ben.page.getByRole('button', { name: 'Open notifications' });
  // Ben's window takes no part in this call. It has to hear of the ban from the backend, and the
  // reason given here is the text he looks for next.
  await ada.rpc('moderate_community_member', {
    target_community_id: small.community,
    target_user_id: smallPeople.ben.id,
    timeout_minutes: null,
    moderation_action: 'ban',
    moderation_reason: 'Sings at night',
  });
  await bell().click();
  await ben.page.getByText('You were banned: Sings at night').click();
  await ben.page.getByText('Banned from Small world').waitFor();
  await ben.page.getByRole('button', { name: 'Object' }).click();
  await ben.page.getByLabel('Why was this wrong?').fill('It was my neighbour');
  await ben.page.getByRole('button', { name: 'Send', exact: true }).click();
  await ben.page.getByText('Your objection is being looked at.').waitFor();

  const { page } = dora;
  await page.getByRole('button', { name: 'Operations center' }).click();
  await page.getByRole('button', { name: 'It was my neighbour' }).click();
  await page.getByRole('button', { name: 'Accept', exact: true }).click();
  await page.getByRole('dialog').getByRole('textbox').fill('Nobody heard it');
  await page.getByRole('button', { name: 'Confirm decision' }).click();
  // The objection was the one record waiting. Its going from the list shows that the decision was
  // stored before Dora leaves.
  await page.getByText('No records').waitFor();
  await page.getByRole('button', { name: 'Exit operations center' }).click();

  const answer = 'You were right. The decision was taken back.';
  await ben.page.getByText(answer).waitFor();
  // The answer has first arrived in the running window. After the restart it is looked up under
  // Legal, where it has to stay readable without the notice.
  await ben.restart();
  await openSettings(ben, 'Legal');
  await ben.page.getByText(answer).waitFor();
  await ben.page.keyboard.press('Escape');
});

test('who runs the service finds its center in the window, until somebody takes their role away', async () => {
  const { page } = dora;
  const entry = page.getByRole('button', { name: 'Operations center' });
  await entry.click();
  await page.getByRole('button', { name: 'Roles & permissions' }).click();
  await page.getByRole('button', { name: 'Root owner' }).click();
  await page.getByRole('complementary', { name: 'Root owner' }).getByText('Dora').waitFor();
  await page.getByRole('button', { name: 'Exit operations center' }).click();

  // The center is opened a second time and is in use when the role goes, so the window has to
  // notice the loss while it is showing.
  await entry.click();
  await page.getByRole('button', { name: 'Roles & permissions' }).waitFor();
  // The row stays and receives a time of revocation. Nothing is sent to the window by the test
  // itself.
  backend.db(operator_roles).update({ user_id: smallPeople.dora.id }, { revoked_at: currentTime() });
  // The limit is 40 seconds, tighter than the 60 that openPerson sets for a page. The loss has to
  // be noticed within it without a restart or a click.
  await page.getByText('You cannot access this center').waitFor({ timeout: 40_000 });
  await page.getByRole('button', { name: 'Exit' }).click();
  await entry.waitFor({ state: 'detached', timeout: 40_000 });
  // Counting doesn't wait. Ben's window has been running all along, so the entry would have shown
  // by now.
  expect(await ben.page.getByRole('button', { name: 'Operations center' }).count()).toBe(0);
});
