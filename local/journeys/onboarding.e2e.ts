/*
 * Leads Cem through his first day, from choosing a name to standing in a community, with failures
 * put in on the way. A seed makes him a newcomer before the application starts, and the backend
 * can be told to refuse single paths until the returned function is called. The tests are one
 * continuous story in one window: each takes up the step, the name and the choices that the one
 * before left behind, so none can run alone or in another order.
 */
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { communities } from '../backend/modules/communities/communities.ts';
import { community_rules } from '../backend/modules/communities/settings.ts';
import { profiles } from '../backend/modules/people/profiles.ts';
import { user_follows } from '../backend/modules/people/relations.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';

/** Cem has just registered, and the small world is a place with rules that newcomers are shown. */
const firstDay = seed(({ db }) => {
  // Everybody else in the small world keeps their state. This one flag sends Cem through the first
  // steps, and its being set at the end keeps them away in the last test.
  db(profiles).update({ id: smallPeople.cem.id }, { onboarding_completed: false });
  const listed = { discovery_listed: true, discovery_join_policy: 'open', rules_enabled: true } as const;
  db(communities).update({ id: small.community }, listed);
  const rule = { title: 'Be gentle', body: 'Planets break.', position: 0, required: true };
  db(community_rules).insert({ community_id: small.community, ...rule });
});
const { cem, ben, backend } = await journey({ people: ['cem', 'ben'], seeds: [firstDay] });

const button = (name: string) => cem.page.getByRole('button', { name, exact: true });
const field = (name: string) => cem.page.getByLabel(name, { exact: true });

test('a name that nobody could check is checked again by itself', async () => {
  // Each call refuses one path with 503 and returns the function that lifts this again. Both paths
  // are refused together, so that the name can't be settled by way of the other.
  const mends = ['rpc/check_public_handle_v1', 'functions/v1/registration-gateway'].map(path =>
    backend.trouble.refuse(path, 503),
  );
  await field('Display name').fill('Cem Öz');
  await field('Username').fill('cem.oez');
  await cem.page.locator('[data-handle-availability="UNKNOWN"]').waitFor();
  // Not knowing is treated apart from being taken, but it holds the newcomer back just the same.
  expect(await button('Next').isDisabled()).toBe(true);
  // Nothing is typed after this. The answer that follows can only come from a check the window
  // repeats by itself.
  for (const mend of mends) mend();
  await cem.page.locator('[data-handle-availability="AVAILABLE"]').waitFor();
  await field('Username').press('Enter');
  await cem.page.getByRole('heading', { name: 'Light or dark?' }).waitFor();
});

test('closing the application halfway takes nothing of what was chosen', async () => {
  await cem.page.getByRole('radio', { name: /^Dark/ }).click();
  await button('Skip').click();
  await cem.page.getByRole('button', { name: /^Join ·/ }).click();
  await cem.page.getByText('Planets break.').waitFor();
  await cem.page.getByRole('checkbox').click();
  await button('Join community').click();
  await cem.page.getByText('Joined', { exact: true }).waitFor();
  await button('Next').click();
  await cem.page
    .getByRole('button', { name: /^Follow ·/ })
    .first()
    .click();
  await cem.page.getByRole('button', { name: /^Following ·/ }).waitFor();
  // The newcomer isn't registered as done yet, so the step, the look and the names have to come
  // from what was kept along the way.
  await cem.restart();
  await cem.page.getByRole('button', { name: /^Following ·/ }).waitFor();
  expect(await cem.page.locator('html').getAttribute('data-theme')).toBe('dark');
  await button('Back').click();
  await cem.page.getByText('Joined', { exact: true }).waitFor();
  // The steps run names, look, communities, people. One step back from people has led to the
  // communities, and two more lead to the names.
  for (const _ of [1, 2]) await button('Back').click();
  expect(await field('Display name').inputValue()).toBe('Cem Öz');
  expect(await field('Username').inputValue()).toBe('cem.oez');
});

test('whoever loses their name to somebody quicker keeps the rest, and is offered others', async () => {
  for (const _ of [1, 2, 3, 4]) await button('Next').click();
  // Written straight into the backend, behind the window's back. Cem's window still takes the name
  // for free, so the clash comes out when he presses the last button.
  backend.db(profiles).update({ id: smallPeople.dora.id }, { username: 'cem.oez' });
  await button('Start using Corvela').click();
  await cem.page.getByText('This username is taken').waitFor();
  await button('Check your username').click();
  expect(await field('Display name').inputValue()).toBe('Cem Öz');
  // The names offered instead are the buttons that begin with an @. Taking one and waiting for its
  // check leaves a valid name for the next test.
  await cem.page.getByRole('button', { name: /^@/ }).first().click();
  await cem.page.getByText('Available').waitFor();
});

test('a photo that fails at the end is sent again alone, and the newcomer stands in their community', async () => {
  const photo = sharp({ create: { width: 300, height: 300, channels: 3, background: '#2b5b63' } });
  const buffer = await photo.png().toBuffer();
  await cem.page.locator('input[type=file]').setInputFiles({ name: 'me.png', mimeType: 'image/png', buffer });
  await button('Remove photo').waitFor();
  for (const _ of [1, 2, 3, 4]) await button('Next').click();
  // Counted from here, because the attempt with the lost name may already have asked for
  // completion.
  const completions = backend.countRequests('rpc/complete_current_user_onboarding');
  const mend = backend.trouble.refuse('storage/v1/object/profile-media', 503);
  await button('Start using Corvela').click();
  await cem.page.getByText(/^The photo couldn’t be saved/).waitFor();
  mend();
  // The second press has just the photo left to send. Completion was asked for once in both
  // presses together, hence the count plus 1 below.
  await button('Start using Corvela').click();

  await cem.page.getByPlaceholder('Message #general').waitFor();
  expect(backend.countRequests('rpc/complete_current_user_onboarding')).toBe(completions + 1);
  // Exactly one: the follow chosen before the restart was neither lost nor entered twice.
  expect(backend.db(user_follows).where({ follower_id: smallPeople.cem.id })).toHaveLength(1);
  // Ben looks from his own window, which shows that the photo has reached others and isn't merely
  // a preview at Cem's.
  await ben.page.getByRole('button', { name: 'Small world' }).first().click();
  await ben.page
    .getByRole('button', { name: /Cem Öz/ })
    .locator('img')
    .first()
    .waitFor();
});

test('whoever is done never sees it again, nor loads its code', async () => {
  await cem.restart();
  await cem.page.getByRole('button', { name: 'Small world' }).first().waitFor();
  const loaded = await cem.page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  expect(loaded.filter(name => name.includes('OnboardingGate'))).toEqual([]);
  // An empty list would pass the check above without proving anything. More than three entries
  // show that loading was recorded at all.
  expect(loaded.length).toBeGreaterThan(3);
});
