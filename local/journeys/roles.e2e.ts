import { expect, test } from 'vitest';
import { manage } from './community.ts';
import { enterChannel, field, messageOf, read, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben } = await journey({ people: ['ada', 'ben'], channel: 'general' });
const channels = ({ page }: Person) => page.locator('.channel-type-text');
const roles = ({ page }: Person) => page.getByRole('navigation', { name: 'Role order' }).getByRole('button');
const right = ({ page }: Person, name: string | RegExp) => page.getByRole('checkbox', { name });
async function save({ page }: Person, outcome = 'Role saved.'): Promise<void> {
  await page.getByRole('dialog').locator('[type="submit"]').click();
  await page.getByText(outcome).waitFor();
}

test('whoever may no longer see channels loses them at once, also from a search, and gets them back', async () => {
  await ben.page.keyboard.press('Control+K');
  await ben.page.keyboard.type('news');
  const found = ben.page.getByRole('option', { name: 'news' });
  await found.waitFor();
  await manage(ada, 'Roles');
  await roles(ada).filter({ hasText: 'Member' }).click();
  await right(ada, 'See channels').click();
  await save(ada);
  await expect.poll(() => channels(ben).count()).toBe(0);
  expect(await ben.page.getByText('no-channel').count()).toBe(0);
  await found.waitFor({ state: 'detached' });
  await right(ada, 'See channels').click();
  await save(ada);
  await found.waitFor();
  await ben.page.keyboard.press('Escape');
  await channels(ben).first().waitFor();
});

test('what a member may do in a channel follows what others decide meanwhile, and costs no half-written text', async () => {
  const { page } = ben;
  const words = 'The first seeds are here';
  await enterChannel(ben);
  await say(ben, words);
  await read(ben, words);
  await field(ben).fill('Who wants some');
  const react = page.getByRole('button', { name: 'React', exact: true });
  const attach = page.getByRole('button', { name: 'Attach image or video' });
  await messageOf(ben, words).hover();
  await Promise.all([react.waitFor(), attach.waitFor()]);

  const change = async (...names: string[]) => {
    for (const name of names) await right(ada, name).click();
    await save(ada);
  };
  await change('React', 'Attach pictures');
  await Promise.all([react, attach].map(tool => tool.waitFor({ state: 'detached' })));
  expect(await field(ben).inputValue()).toBe('Who wants some');
  await change('Send messages');
  await page.getByPlaceholder('You can read here, but not write.').waitFor();
  await change('React', 'Attach pictures', 'Send messages');
  // The message moves when its field comes back.
  await attach.waitFor();
  await messageOf(ben, words).hover();
  await react.waitFor();
  expect(await field(ben).inputValue()).toBe('Who wants some');

  await ada.page.getByRole('dialog').getByRole('button', { name: 'Settings', exact: true }).click();
  await ada.page.getByLabel('Longest message (characters)').fill('250');
  await ada.page.getByRole('button', { name: 'Save changes' }).click();
  await ada.page.getByText('Settings saved.').waitFor();
  const long = 'seed '.repeat(51);
  await field(ben).fill(long);
  await Promise.all([
    page.getByText('A message has room for 250 characters. Yours is longer.').waitFor(),
    field(ben).press('Enter'),
  ]);
  expect(await field(ben).inputValue()).toBe(long);
  await ada.page.getByRole('dialog').getByRole('button', { name: 'Roles', exact: true }).click();
});

test('a role is written while others chat, and all its copies have names of their own', async () => {
  const name = 'Keeper of the greenhouse and its orchids';
  await ada.page.getByRole('button', { name: 'Create role' }).click();
  await ada.page.getByLabel('Role name').fill(name);
  await ada.page.getByLabel('Level').fill('40');
  await right(ada, 'Manage roles').click();
  await enterChannel(ben);
  await say(ben, 'The orchids are thirsty');
  await ada.page.getByText('The orchids are thirsty').waitFor({ state: 'attached' });
  await save(ada, 'Role created.');
  for (const count of [2, 3, 4]) {
    await roles(ada).filter({ hasText: name }).click();
    await ada.page.getByRole('button', { name: 'Duplicate' }).click();
    await roles(ada)
      .filter({ hasText: `Keeper of the greenhouse and its copy ${count}` })
      .waitFor();
  }
});

test('a second role gives its rights at once, and a reload still knows both', async () => {
  await ada.page.getByRole('dialog').getByRole('button', { name: 'Members', exact: true }).click();
  await ada.page.getByRole('button', { name: 'Change roles: Ben' }).click();
  await right(ada, 'orchids').click();
  await ada.page.getByRole('button', { name: 'Save roles' }).click();
  const row = ada.page
    .getByRole('listitem')
    .filter({ has: ada.page.getByRole('button', { name: 'Change roles: Ben' }) });
  await row.getByText('orchids').waitFor();

  await ada.page.reload();
  await enterChannel(ada);
  await ada.page.getByRole('complementary').getByText('orchids').waitFor();
  await manage(ada, 'Members');
  await row.getByText('orchids').waitFor();
  await ada.page.getByRole('button', { name: 'Change roles: Ben' }).click();
  for (const name of ['orchids', 'Member']) expect(await right(ada, name).isChecked()).toBe(true);
  await ada.page.getByRole('button', { name: 'Cancel' }).click();
});

test('whoever looks after a community is chosen on their card, and others see it where they are', async () => {
  const { page } = ada;
  await ben.page.getByRole('button', { name: 'Overview' }).click();
  const keeper = ben.page.getByRole('main').getByText('@dora');
  await keeper.waitFor();
  await page.keyboard.press('Escape');
  const exchangeRoles = async () => {
    await page.getByRole('complementary').getByText('Dora').click();
    await page.getByRole('button', { name: 'Change roles' }).click();
    for (const role of [/^Member/, /^Moderator/]) await right(ada, role).click();
    await page.getByRole('button', { name: 'Save roles' }).click();
  };
  await exchangeRoles();
  await keeper.waitFor({ state: 'detached' });
  await page
    .getByRole('complementary')
    .getByRole('button', { name: /^Offline/ })
    .click();
  await exchangeRoles();
  await keeper.waitFor();
  await ben.page.getByRole('button', { name: 'Open chat' }).click();
});

test('a manager of roles passes on neither their own level nor a right they lack', async () => {
  await manage(ben, 'Roles');
  await ben.page.getByRole('button', { name: 'Create role' }).click();
  const [level, submit] = [ben.page.getByLabel('Level'), ben.page.getByRole('dialog').locator('[type="submit"]')];
  await level.fill('40');
  await ben.page.getByRole('alert').getByText('You cannot manage an equal or higher role.').waitFor();
  expect(await submit.isDisabled()).toBe(true);
  expect(await right(ben, 'Manage channels').isDisabled()).toBe(true);
  await level.fill('39');
  await save(ben, 'Role created.');
});
