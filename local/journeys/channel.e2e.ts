import { expect, test } from 'vitest';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });

const leave = ({ page }: Person) => page.locator('[data-nav-key="feed"]').click();

async function write({ page }: Person, text: string): Promise<void> {
  await page.getByPlaceholder('Message #general').fill(text);
  await page.keyboard.press('Enter');
}
const messageOf = ({ page }: Person, text: string) => page.locator('[data-message-id]').filter({ hasText: text });
async function choose(person: Person, text: string, item: string): Promise<void> {
  await messageOf(person, text).click({ button: 'right' });
  await person.page.getByRole('menuitem', { name: item }).click();
}

test('two people write, answer, react, change and delete, and both see the same', async () => {
  await enterChannel(ada);
  await enterChannel(ben);
  await write(ben, 'Is anybody here?');
  await messageOf(ada, 'Is anybody here?').waitFor();
  await leave(ben);

  await messageOf(ada, 'Is anybody here?').hover();
  await ada.page.getByRole('button', { name: 'Reply' }).click();
  await write(ada, 'Always, @ben 🎉');
  await enterChannel(ben);
  const answer = messageOf(ben, 'Always, @ben');
  await answer.getByText('Unread messages').waitFor();
  await expect.poll(() => answer.innerText()).toMatch(/Ben\s+Is anybody here\?/);
  await write(ada, 'Come in!');
  await messageOf(ben, 'Come in!').waitFor();
  expect(await ben.page.getByText('Unread messages').count()).toBe(1);

  await choose(ben, 'Come in!', 'React with');
  await messageOf(ada, 'Come in!')
    .getByRole('button', { name: /reaction, 1/ })
    .waitFor();
  await choose(ben, 'Come in!', 'React with');
  await write(ada, 'The door sticks.');
  await choose(ada, 'The door sticks.', 'Edit message');
  await ada.page.keyboard.press('ControlOrMeta+A');
  await ada.page.keyboard.type('The door is fixed.');
  const mend = backend.trouble.drop('rpc/edit_message_with_version');
  await ada.page.keyboard.press('Enter');
  await ada.page.getByRole('alert').getByText('Something went wrong').waitFor();
  mend();
  await ada.page.getByRole('textbox', { name: 'Edit' }).press('Enter');
  await messageOf(ben, 'The door is fixed.').getByText('edited').waitFor();
  await choose(ada, 'Always, @ben', 'Delete message');
  await messageOf(ben, 'This message was deleted.').waitFor();

  const read = async ({ page }: Person) => {
    const rows = page.locator('[data-message-id]');
    return rows.locator('p').or(rows.locator('.chat-reactions')).allInnerTexts();
  };
  await expect
    .poll(async () => [await read(ada), await read(ben)])
    .toEqual([
      ['Is anybody here?', 'This message was deleted.', 'Come in!', 'The door is fixed.'],
      ['Is anybody here?', 'This message was deleted.', 'Come in!', 'The door is fixed.'],
    ]);
});

test('what was read stays read over a restart, and what comes then is marked', async () => {
  await messageOf(ben, 'The door is fixed.').waitFor();
  await ben.restart();
  await ben.page.locator('[data-nav-key="communities"]').click();
  await ben.page.getByRole('button', { name: 'Open Small world', exact: true }).last().waitFor();
  await write(ada, 'There is cake.');
  await enterChannel(ben);
  await messageOf(ben, 'There is cake.').getByText('Unread messages').waitFor();
});

test('a poll is checked before anybody sees it, and counts for everybody', async () => {
  await write(ada, '/poll');
  const dialog = ada.page.getByRole('dialog', { name: 'Create poll' });
  await dialog.getByLabel('Question').fill('Which cake?');
  await dialog.getByLabel('Option 1').fill('Plum');
  await dialog.getByLabel('Option 2').fill('plum');
  await dialog.getByRole('button', { name: 'Create poll' }).click();
  await dialog.getByRole('alert').waitFor();
  expect(await messageOf(ada, 'Which cake?').count()).toBe(0);
  await dialog.getByLabel('Option 2').fill('Cheese');
  await dialog.getByRole('button', { name: 'Create poll' }).click();
  for (const person of [ada, ben]) await messageOf(person, 'Which cake?').getByRole('button', { name: /Plum/ }).click();
  for (const { page } of [ada, ben]) await page.getByRole('button', { name: 'Plum 2 100%' }).waitFor();
  await messageOf(ada, 'Which cake?').getByRole('button', { name: 'Close poll' }).click();
  await expect
    .poll(() =>
      messageOf(ben, 'Which cake?')
        .getByRole('button', { name: /Cheese/ })
        .isDisabled(),
    )
    .toBe(true);
});

test('a thread keeps a half-written answer, whatever closes it', async () => {
  await write(ben, `a${'🥧'.repeat(80)}`);
  await choose(ada, '🥧', 'Open thread');
  const answer = ada.page.getByPlaceholder('Reply in thread');
  await answer.fill('With cream, or');
  await ada.page.keyboard.press('Escape');
  await expect.poll(() => answer.count()).toBe(0);
  await choose(ada, '🥧', 'Open thread');
  expect(await answer.inputValue()).toBe('With cream, or');
  await answer.press('Enter');
  await choose(ben, '🥧', 'Open thread');
  await ben.page.getByRole('complementary').getByText('With cream, or').waitFor();
  await ben.page.getByPlaceholder('Reply in thread').fill('With everything.');
  await ben.page.keyboard.press('Enter');
  await ada.page.getByRole('complementary').getByText('With everything.').waitFor();
});
