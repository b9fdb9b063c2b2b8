/*
 * Drives two people's pages against one backend to check that a choice survives trouble on the
 * way: a request that is held up, and one whose answer gets lost. Both tests share one journey, so
 * the second starts from the pages as the first left them and enters the channel anew. Each
 * restarts ada's app before its last look at the choice, so that the open page alone can't vouch
 * for it.
 */
import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { legal_names } from '../backend/modules/people/legalNames.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { openSettings } from './account.ts';
import { openCard } from './community.ts';
import { chooseForMessage, enterChannel, messageOf, read, say } from './conversation.ts';
import { journey } from './journey.ts';

const fullName = 'Augusta Ada King';
const adaHasName = seed(({ db }) => {
  db(legal_names).insert({ user_id: smallPeople.ada.id, full_name: fullName, is_shown: true });
});
const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general', seeds: [adaHasName] });

// The name starts out shown, so the three presses ask for hidden, shown, hidden. The second
// request is on hold when the third press comes, so the final 'false' belongs to the last press.
test('of two quick choices the last one holds, though the first is held up, for others and after a restart', async () => {
  const route = 'rpc/set_my_legal_full_name_visibility_v1';
  const choice = () => ada.page.getByRole('switch', { name: 'Show your full name on your profile' });
  await openSettings(ada, 'Profile');
  await choice().click();
  await expect.poll(() => backend.countRequests(route)).toBe(1);

  const goOn = backend.trouble.hold(route);
  await choice().click();
  await expect.poll(() => backend.countRequests(route)).toBe(2);
  await choice().click();
  goOn();
  await expect.poll(() => backend.countRequests(route)).toBe(3);
  await ada.restart();
  await openSettings(ada, 'Profile');
  await expect.poll(() => choice().getAttribute('aria-checked')).toBe('false');
  await ada.page.keyboard.press('Escape');

  await (await openCard(ben, 'Ada')).getByRole('button', { name: 'View profile' }).click();
  await ben.page.getByRole('main', { name: 'Ada’s profile' }).waitFor();
  expect(await ben.page.getByText(fullName).count()).toBe(0);
});

test('a choice whose answer gets lost holds, and nobody is told that it failed', async () => {
  const route = 'rpc/set_message_reaction';
  await Promise.all([enterChannel(ada), enterChannel(ben)]);
  await say(ben, 'Come in!');
  await read(ada, 'Come in!');
  backend.trouble.loseReply(route, 1);
  await chooseForMessage(ada, 'Come in!', 'React with');
  // Two requests for one press mean that the reaction was sent again. The 1 in the button's name
  // then shows that the repeat was not counted twice.
  await expect.poll(() => backend.countRequests(route)).toBe(2);
  for (const person of [ben, ada]) {
    await messageOf(person, 'Come in!')
      .getByRole('button', { name: /reaction, 1/ })
      .waitFor();
  }
  expect(await ada.page.getByText(/try again/i).count()).toBe(0);
  await ada.restart();
  await messageOf(ada, 'Come in!')
    .getByRole('button', { name: /reaction, 1/ })
    .waitFor();
});
