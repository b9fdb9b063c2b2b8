/*
 * Takes Ada and Ben through Ada's profile: followers, badges, cover video, privacy, and a change
 * of account. A seed fills the profile before `journey` opens both windows on one backend. The
 * tests share those windows and all that earlier tests stored, so they work only in the order in
 * which they stand. Ben's window is left on Ada's page by the first test, and the next three look
 * at it there without going back. The last test signs Ada out of her window, so nothing that needs
 * her session can come after it.
 */
import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { legal_names } from '../backend/modules/people/legalNames.ts';
import { profile_badges } from '../backend/modules/people/profileBadges.ts';
import { profiles } from '../backend/modules/people/profiles.ts';
import { friendshipOf, friendships, user_follows } from '../backend/modules/people/relations.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { openSettings, signInByHand, signOut } from './account.ts';
import { openCard } from './community.ts';
import { enterChannel, say } from './conversation.ts';
import { signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { id: adaId } = smallPeople.ada;
/**
 * Runs from Fan 10 to Fan 69. With two digits everywhere no name is part of another, so a search
 * for `fan 12` can match one person only.
 */
const fans = Array.from({ length: 60 }, (_, at) => `Fan ${at + 10}`);

const adaIsKnown = seed(({ db, auth }) => {
  db(profiles).update({ id: adaId }, { bio: 'Looks after the lamps.' });
  // This friendship is what still lets Dora read the profile after Ada has narrowed it to friends
  // in the privacy test.
  db(friendships).insert(friendshipOf(adaId, smallPeople.dora.id));
  db(legal_names).insert({ user_id: adaId, full_name: 'Augusta Ada King' });
  db(profile_badges).insert({ user_id: adaId, id: 'plan_pro', badge_code: 'plan_pro' });
  // Together with `plan_pro` Ada owns four badges, one more than the three found beside her name.
  // The badges test needs that fourth one to run into the limit.
  for (const badge_code of ['good_host', 'helpful', 'founding_streamer']) {
    db(profile_badges).insert({ user_id: adaId, badge_code });
  }
  for (const display_name of fans) {
    // `Fan 10` becomes `fan10`. A string pattern replaces just the first space, which is enough
    // for names with a single one. The result also makes the email address, so it has to differ
    // for each fan.
    const username = display_name.toLowerCase().replace(' ', '');
    // The account comes first because the follow row needs the id that it returns.
    const { id } = auth.create({ email: `${username}@corvela.test`, data: { username, display_name } });
    db(user_follows).insert({ follower_id: id, followed_id: adaId });
  }
});

const { ada, ben, backend } = await journey({
  motion: true,
  people: ['ada', 'ben'],
  channel: 'general',
  seeds: [adaIsKnown],
});

/**
 * The name holds a curly apostrophe, and a straight one would find nothing. The locator is looked
 * up anew at each use, so it can be kept while the page changes.
 */
const pageOf = ({ page }: Person, name: string) => page.getByRole('main', { name: `${name}’s profile` });
const openOwnPage = ({ page }: Person) => page.locator('[data-nav-key="profile"]').first().click();

/**
 * Reaches the profile the way a person would, from the channel through the card to the page. It
 * returns only once the page is there, so callers can read from it at once.
 */
async function visit(person: Person, name: string) {
  await enterChannel(person);
  await (await openCard(person, name)).getByRole('button', { name: 'View profile' }).click();
  await pageOf(person, name).waitFor();
  return pageOf(person, name);
}

test('whom somebody knows is found page by page, and whoever acts there stays in place', async () => {
  const adasPage = await visit(ben, 'Ada');
  await adasPage.getByRole('button', { name: '60 followers' }).click();
  const list = ben.page.getByRole('dialog', { name: 'Ada' });
  const rows = list.getByRole('listitem');
  // Sixty followers arrive as 25, 50 and then 60 rows. Waiting for the count before each click
  // keeps the second click from coming before the rows of the first. The loop ends with a click,
  // not with the arrival of the last ten.
  for (const count of [25, 50]) {
    await expect.poll(() => rows.count()).toBe(count);
    await list.getByRole('button', { name: 'Load more' }).click();
  }
  const last = rows.filter({ hasText: 'Fan 69' });
  await last.getByRole('button', { name: 'Follow' }).click();
  await last.getByRole('button', { name: 'Follow' }).waitFor({ state: 'detached' });
  // Reads once, without retrying, so the Follow button has to be gone first. A list that had
  // started over after the click would hold 25 rows here instead of 60.
  expect([await rows.count(), await last.isVisible()]).toEqual([60, true]);

  await openOwnPage(ada);
  await pageOf(ada, 'Ada').getByRole('button', { name: '60 followers' }).click();
  await ada.page.getByRole('searchbox', { name: 'Search people' }).fill('fan 12');
  const found = ada.page.getByRole('dialog', { name: 'Ada' }).getByRole('listitem');
  await expect.poll(() => found.count()).toBe(1);
  await found.hover();
  await found.getByRole('button', { name: 'Remove follower' }).click();
  // The search still says `fan 12`, and its one match has just been removed, so the list turns
  // empty while 59 followers remain.
  await ada.page.getByText('No people found').waitFor();
  await ada.page.getByRole('dialog', { name: 'Ada' }).getByRole('button', { name: 'Close' }).click();
  await pageOf(ada, 'Ada').getByRole('button', { name: '59 followers' }).waitFor();
  // Ben's list of followers is still open from the first half of the test and has to close before
  // he can walk to the page again.
  await ben.page.keyboard.press('Escape');
  await (await visit(ben, 'Ada')).getByRole('button', { name: '59 followers' }).waitFor();
});

test('three badges stand beside a name, and others see at once what is hidden or shown', async () => {
  const beside = (person: Person) => pageOf(person, 'Ada').getByRole('group', { name: 'Badges' }).getByRole('img');
  // No visit is needed, since Ben is still on Ada's page from the test before.
  await expect.poll(() => beside(ben).count()).toBe(3);
  await ada.page.getByRole('button', { name: 'Edit badges' }).click();
  const dialog = ada.page.getByRole('dialog', { name: 'Edit badges' });
  // The three places are taken, so this click brings up the message about the limit. Switching off
  // Good neighbour then leaves three of the four badges, and Pro is among them.
  await dialog.getByRole('button', { name: 'Show Pro beside your name' }).click();
  await dialog.getByText('Three badges fit beside your name.').waitFor();
  await dialog.getByRole('button', { name: 'Show Good neighbour on your profile' }).click();
  await ada.page.keyboard.press('Escape');
  await openSettings(ada, 'Profile');
  await ada.page.getByRole('switch', { name: 'Show your full name on your profile' }).click();
  // Ben does nothing in between: the name has to reach his open page by itself.
  await pageOf(ben, 'Ada').getByText('Augusta Ada King').waitFor();
  await ada.page.keyboard.press('Escape');
  for (const person of [ada, ben]) {
    // Waiting for Pro comes before counting, because `count()` answers at once and could otherwise
    // still see the badges from before the change.
    await beside(person)
      .and(person.page.getByRole('img', { name: 'Pro' }))
      .waitFor();
    expect(await beside(person).count()).toBe(3);
  }
});

test('others see the badges beside a name in the order that their owner gave them', async () => {
  // Gives the labels in the order of the document, so comparing two arrays compares the order of
  // the badges too.
  const namesSeenBy = (person: Person) =>
    pageOf(person, 'Ada')
      .getByRole('group', { name: 'Badges' })
      .getByRole('img')
      .evaluateAll(medals => medals.map(medal => medal.getAttribute('aria-label')));
  // Takes whatever order there is as the start, so the test depends on no particular one. From A,
  // B, C, moving B up gives B, A, C, and dragging the third onto the first gives C, B, A.
  const [first, second, third] = await namesSeenBy(ben);
  await ada.page.getByRole('button', { name: 'Edit badges' }).click();
  await ada.page.getByRole('button', { name: `Move ${second} up` }).click();
  await expect.poll(() => namesSeenBy(ben)).toEqual([second, first, third]);
  const order = ada.page.getByRole('list', { name: 'Beside your name' }).getByRole('listitem');
  await order.nth(2).dragTo(order.nth(0));
  await expect.poll(() => namesSeenBy(ben)).toEqual([third, second, first]);
  // After a restart the order can no longer come from what the open page remembered.
  await ada.restart();
  await openOwnPage(ada);
  await expect.poll(() => namesSeenBy(ada)).toEqual([third, second, first]);
});

test('a film over a cover begins and ends on pages that are open', async () => {
  const film = pageOf(ben, 'Ada').locator('video');
  await pageOf(ada, 'Ada').getByRole('button', { name: 'Change cover' }).click();
  const dialog = ada.page.getByRole('dialog');
  // The path is relative to the working directory, so the run has to start in the folder that
  // contains `local`.
  await dialog.locator('input[accept^="video"]').setInputFiles('local/backend/world/pictures/films/startrails.mp4');
  await dialog.getByRole('button', { name: 'Save' }).click();
  // The film has to show up on Ben's open page while Ada's dialog is still open, as the same
  // dialog then removes it.
  await film.waitFor();
  await dialog.getByRole('button', { name: 'Remove cover video' }).click();
  await film.waitFor({ state: 'detached' });
  await ada.page.keyboard.press('Escape');
});

test('what somebody hides is gone for whoever looks at it; whoever asks is let in until they leave', async () => {
  await enterChannel(ada);
  // This message is what Ben looks for on Ada's profile later, first once he is let in and then
  // once he has left.
  await say(ada, 'The lamp is lit');
  const page = pageOf(ben, 'Ada');
  await page.getByText('Looks after the lamps.').waitFor();
  const elsewhere = await signInElsewhere(backend, 'ada');
  const { data } = await elsewhere.rpc('get_own_profile_privacy_v3');
  // The update is sent the current switches along with the new visibility, so that only the
  // visibility changes. Each `show_` field is sent back under the same name with `next_` in front.
  const parts = Object.entries(data[0]).filter(([name]) => name.startsWith('show_'));
  const shown = Object.fromEntries(parts.map(([name, isShown]) => [`next_${name}`, isShown]));
  await elsewhere.rpc('update_profile_privacy_v3', { next_visibility: 'friends', ...shown });
  await page.getByText('This profile is private').waitFor();
  // The notice has to be there before this count, which does not wait. The same text was visible
  // above, so zero means that it was taken away.
  expect(await page.getByText('Looks after the lamps.').count()).toBe(0);
  const dora = await signInElsewhere(backend, 'dora');
  // Dora is a friend, so the same bio that Ben has just lost must still be in her answer.
  const { data: seen } = await dora.rpc('get_profile_domain_v1', { target_user_id: adaId, result_limit: 1 });
  expect(seen.profile.bio).toBe('Looks after the lamps.');

  await page.getByRole('button', { name: 'Ask to follow' }).click();
  await page.getByText('Now it’s up to Ada.').waitFor();
  await ada.page.locator('.shell-bell').getByRole('button').click();
  await ada.page.getByRole('article', { name: 'Ben' }).getByText('Would like to follow you.').click();
  await ada.page.getByRole('button', { name: 'Let in' }).click();
  await page.getByText('The lamp is lit').waitFor();

  // Shows that being let in outlasts the session. `visit` builds a new locator for the time after
  // the restart, and the old `page` is not used again.
  await ben.restart();
  const again = await visit(ben, 'Ada');
  await again.getByText('The lamp is lit').waitFor();
  await again.getByRole('button', { name: 'Stop following' }).click();
  await again.getByText('This profile is private').waitFor();
  expect(await again.getByText('The lamp is lit').count()).toBe(0);
});

test('whoever signs in next finds nothing of the one before', async () => {
  await openOwnPage(ada);
  // Opens the followers first, so that the window has loaded something of Ada's that could be left
  // over. The pattern leaves the number open.
  await pageOf(ada, 'Ada')
    .getByRole('button', { name: /followers$/ })
    .click();
  await ada.page.getByRole('dialog').getByText('@fan').first().waitFor();
  await ada.page.keyboard.press('Escape');
  await signOut(ada);
  await signInByHand(ada, 'dora', smallPeople.dora.password);
  await openOwnPage(ada);
  // From here on `ada` is only the window, and Dora is the one signed in. Her page has to be
  // visible before the count below means anything.
  await pageOf(ada, 'Dora').getByText('@dora').waitFor();
  expect(await ada.page.getByText('Looks after the lamps.').count()).toBe(0);
});
