import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { known_translations } from '../backend/modules/chat/translation.ts';
import { small } from '../backend/world/smallWorld.ts';
import { openSettings } from './account.ts';
import { chooseForMessage, enterChannel, field, messageOf, read, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** Says of every page the same. The host asks it when the launch names it. */
const previews = createServer((_, reply) => {
  const page = {
    status: 'READY',
    finalUrl: 'https://paper.example/bikes',
    title: 'Bikes for all',
    domain: 'paper.example',
  };
  reply.writeHead(200, { 'content-type': 'application/json' }).end(JSON.stringify(page));
});
await new Promise<void>(resolve => previews.listen(0, '127.0.0.1', resolve));
afterAll(() => void previews.close());
const environment = {
  ZUVAN_ISOLATED_LOCAL_BUILD: '1',
  ZUVAN_LOCAL_UNFURL_ORIGIN: `http://127.0.0.1:${(previews.address() as AddressInfo).port}`,
  ZUVAN_LOCAL_UNFURL_TOKEN: 'a'.repeat(64),
};

const translations = seed(({ db }) => {
  const turkish = { language: 'en', from_language: 'tr' };
  db(known_translations).insert({ ...turkish, body: 'Bisiklet kimde?', translated: 'Who has the bike?' });
  db(known_translations).insert({ ...turkish, body: 'Bisiklet nerede?', translated: 'Where is the bike?' });
});
const { ada, ben, backend } = await journey({
  people: ['ada', 'ben'],
  seeds: [translations],
  environment,
  channel: 'general',
});
const newest = ({ page }: Person) => page.locator('[data-message-id]').last();

test('two people write, answer, react, change and delete, and both see the same', async () => {
  await say(ben, 'Is anybody here?');
  await read(ada, 'Is anybody here?');
  await ben.page.locator('[data-nav-key="feed"]').click();

  await messageOf(ada, 'Is anybody here?').hover();
  await ada.page.getByRole('button', { name: 'Reply' }).click();
  await say(ada, 'Always, @ben 🎉');
  await enterChannel(ben);
  const answer = messageOf(ben, 'Always, @ben');
  await answer.getByText('Unread messages').waitFor();
  await expect.poll(() => answer.innerText()).toMatch(/Ben\s+Is anybody here\?/);
  await say(ada, 'Come in!');
  await read(ben, 'Come in!');
  expect(await ben.page.getByText('Unread messages').count()).toBe(1);

  await chooseForMessage(ben, 'Come in!', 'React with');
  await messageOf(ada, 'Come in!')
    .getByRole('button', { name: /reaction, 1/ })
    .waitFor();
  await chooseForMessage(ben, 'Come in!', 'React with');
  await say(ada, 'The door sticks.');
  await chooseForMessage(ada, 'The door sticks.', 'Edit message');
  await ada.page.keyboard.press('ControlOrMeta+A');
  await ada.page.keyboard.type('The door is fixed.');
  const mend = backend.trouble.drop('rpc/edit_message_with_version');
  const failure = ada.page.getByText('The connection broke off. Look whether it was done before you try again.');
  await Promise.all([failure.waitFor(), ada.page.keyboard.press('Enter')]);
  mend();
  await ada.page.getByRole('textbox', { name: 'Edit' }).press('Enter');
  await messageOf(ben, 'The door is fixed.').getByText('edited').waitFor();
  await chooseForMessage(ada, 'Always, @ben', 'Delete message');
  await read(ben, 'This message was deleted.');

  const readAll = async ({ page }: Person) => {
    const rows = page.locator('[data-message-id]');
    return rows.locator('p').or(rows.locator('.chat-reactions')).allInnerTexts();
  };
  const all = ['Is anybody here?', 'This message was deleted.', 'Come in!', 'The door is fixed.'];
  await expect.poll(async () => [await readAll(ada), await readAll(ben)]).toEqual([all, all]);
});

test('what was read stays read over a restart, and what comes then is marked', async () => {
  await read(ben, 'The door is fixed.');
  await ben.restart();
  await ben.page.locator('[data-nav-key="communities"]').click();
  await ben.page.getByRole('button', { name: 'Open Small world', exact: true }).last().waitFor();
  await say(ada, 'There is cake.');
  await enterChannel(ben);
  await messageOf(ben, 'There is cake.').getByText('Unread messages').waitFor();
});

test('a poll is checked before anybody sees it, and counts for everybody', async () => {
  await say(ada, '/poll');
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
  await ada.page.getByRole('alertdialog').getByRole('button', { name: 'Close poll' }).click();
  const cheese = messageOf(ben, 'Which cake?').getByRole('button', { name: /Cheese/ });
  await expect.poll(() => cheese.isDisabled()).toBe(true);
});

test('a thread keeps a half-written answer, whatever closes it', async () => {
  await say(ben, `a${'🥧'.repeat(80)}`);
  await chooseForMessage(ada, '🥧', 'Open thread');
  const answer = ada.page.getByPlaceholder('Reply in thread');
  await answer.fill('With cream, or');
  await ada.page.keyboard.press('Escape');
  await answer.waitFor({ state: 'detached' });
  await chooseForMessage(ada, '🥧', 'Open thread');
  expect(await answer.inputValue()).toBe('With cream, or');
  await answer.press('Enter');
  await chooseForMessage(ben, '🥧', 'Open thread');
  await ben.page.getByRole('complementary').getByText('With cream, or').waitFor();
  await ben.page.getByPlaceholder('Reply in thread').fill('With everything.');
  await ben.page.keyboard.press('Enter');
  await ada.page.getByRole('complementary').getByText('With everything.').waitFor();
  for (const { page } of [ada, ben]) await page.keyboard.press('Escape');
});

test('a link says where it leads: one that deceives asks, one to a channel opens it here', async () => {
  await say(ben, '[bank.example](https://thief.example/login)');
  await newest(ada).getByRole('button', { name: 'bank.example' }).click();
  const warning = ada.page.getByRole('alertdialog');
  await warning.getByText('thief.example').waitFor();
  await ada.page.keyboard.press('Escape');
  await warning.waitFor({ state: 'detached' });

  await say(ben, `Read zuvan://community/${small.community}/channel/${small.news}`);
  await newest(ada).getByRole('link', { name: 'zuvan://community' }).click();
  await ada.page.getByPlaceholder('Message #news').waitFor();
  expect(await ada.desktop.recorded('shell.openExternal')).toEqual([]);
  await enterChannel(ada);
});

test('the card of a page can be removed before its link is sent', async () => {
  const address = 'https://paper.example/bikes';
  await say(ben, address);
  const card = (person: Person) => newest(person).getByText('Bikes for all');
  await card(ada).waitFor();
  await field(ben).fill(`${address}?again`);
  await ben.page.getByRole('button', { name: 'Remove link preview' }).click();
  await field(ben).press('Enter');
  await newest(ben).getByText('?again').waitFor();
  expect(await card(ben).count()).toBe(0);
});

test('foreign words come in the reader’s language, and follow an edit', async () => {
  await say(ben, 'Bisiklet kimde?');
  await newest(ada).getByText('Bisiklet kimde?').waitFor();
  await openSettings(ada, 'Language & Region');
  await ada.page.getByRole('switch', { name: 'Translate for me' }).click();
  await ada.page.keyboard.press('Escape');
  await newest(ada).getByText('Who has the bike?').waitFor();
  await newest(ada).getByRole('button', { name: 'Show original' }).click();
  await newest(ada).getByText('Bisiklet kimde?').waitFor();

  await chooseForMessage(ben, 'Bisiklet kimde?', 'Edit message');
  await ben.page.keyboard.press('ControlOrMeta+A');
  await ben.page.keyboard.type('Bisiklet nerede?');
  await ben.page.keyboard.press('Enter');
  await newest(ada).getByText('Where is the bike?').waitFor();
});
