import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });

async function goTo({ page }: Person, channel: string): Promise<void> {
  await page.getByRole('button', { name: channel, exact: true }).click();
  await page.getByPlaceholder(`Message #${channel}`).waitFor();
}
const field = ({ page }: Person) => page.locator('.composer-input-wrap textarea');
const messageOf = ({ page }: Person, text: string) => page.locator('[data-message-id]').filter({ hasText: text });

test('half-written texts wait in their channels, also for a restart; a sent one is gone', async () => {
  await enterChannel(ada, 'general');
  await field(ada).fill('half a thought');
  await goTo(ada, 'news');
  await field(ada).fill('news for all');
  await field(ada).press('Enter');
  await messageOf(ada, 'news for all').waitFor();
  await field(ada).fill('more news');
  await ada.restart();
  await enterChannel(ada, 'general');
  expect(await field(ada).inputValue()).toBe('half a thought');
  await goTo(ada, 'news');
  expect(await field(ada).inputValue()).toBe('more news');
});

test('four pictures arrive in one message, though the connection failed at the second', async () => {
  await enterChannel(ben, 'general');
  await goTo(ada, 'general');
  const buffer = readFileSync('assets/brand/app-icon.png');
  const pictures = ['one', 'two', 'three', 'four'].map(name => ({
    name: `${name}.png`,
    mimeType: 'image/png',
    buffer,
  }));
  await ada.page.locator('.chat-composer input[type="file"]').setInputFiles(pictures);
  await field(ada).fill('Look');
  const mend = backend.trouble.drop('two.png');
  await field(ada).press('Enter');
  const retry = ada.page.getByRole('button', { name: 'Upload two.png again' });
  await retry.waitFor();
  expect(await messageOf(ada, 'Look').count()).toBe(0);
  mend();
  await Promise.all([ada.page.getByText('two.png is uploaded.').waitFor(), retry.click()]);
  await field(ada).press('Enter');
  const pictured = messageOf(ben, 'Look').locator('img[src*="message-attachments"]');
  await expect.poll(() => pictured.count()).toBe(4);
  expect(await messageOf(ben, 'Look').count()).toBe(1);

  // As if its address had expired meanwhile.
  await ben.page.route(/two\.png\?token/, route => route.abort(), { times: 1 });
  await messageOf(ben, 'Look').getByRole('button', { name: 'Open two.png' }).click();
  await ben.page.getByRole('button', { name: 'Download' }).click();
  const proposed = () => ben.desktop.recorded('dialog.showSaveDialog');
  await expect.poll(proposed).toEqual([[{ defaultPath: 'two.png' }]]);
});

test('mentions, commands and emojis are within reach of the keyboard', async () => {
  const { keyboard } = ada.page;
  await field(ada).fill('');
  await keyboard.type('Hi @be');
  await ada.page.getByRole('option', { name: 'Ben' }).waitFor();
  await keyboard.press('Tab');
  await keyboard.press('Tab');
  await keyboard.press('Enter');
  await ada.page.locator('[placeholder="Search emoji"]:focus').fill('PİZZA');
  await ada.page.getByText('Emoji: 1', { exact: true }).waitFor();
  await keyboard.press('ArrowDown');
  await keyboard.press('Enter');
  await keyboard.press('Enter');
  await messageOf(ben, 'Hi @ben').getByText('🍕').waitFor();

  await keyboard.type('/po');
  await keyboard.press('Enter');
  const dialog = ada.page.getByRole('dialog', { name: 'Create poll' });
  await dialog.waitFor();
  await keyboard.press('Escape');
  await dialog.waitFor({ state: 'detached' });
  expect(await field(ada).inputValue()).toBe('');
});

test('a slip is mended without the mouse: undone, or changed after it was sent', async () => {
  const { keyboard } = ada.page;
  // The browser undoes only what was typed since an element has left the page.
  await ada.page.locator('.ui-toast').waitFor({ state: 'detached' });
  await field(ada).fill('');
  await keyboard.type('Hello, wurld');
  await keyboard.press('ControlOrMeta+Z');
  expect(await field(ada).inputValue()).toBe('');
  await keyboard.press('ControlOrMeta+Shift+Z');
  await keyboard.type(' @be');
  await ada.page.getByRole('option', { name: 'Ben' }).waitFor();
  await keyboard.press('Tab');
  expect(await field(ada).inputValue()).toBe('Hello, wurld @ben ');
  await keyboard.press('ControlOrMeta+Z');
  await keyboard.type('e');
  expect(await field(ada).inputValue()).toBe('Hello, wurld @bee');
  await keyboard.press('ControlOrMeta+Z');
  await keyboard.press('ControlOrMeta+Z');
  expect(await field(ada).inputValue()).toBe('Hello, wurld');
  await keyboard.press('Enter');
  await messageOf(ben, 'Hello, wurld').waitFor();
  await keyboard.press('ArrowUp');
  await ada.page.locator('[aria-label="Edit"]:focus').fill('Hello, world');
  await keyboard.press('Enter');
  await messageOf(ben, 'Hello, world').waitFor();
  await expect.poll(() => field(ada).evaluate(one => one === document.activeElement)).toBe(true);
});

test('what is typed reaches the message that is being written, whatever was pressed before', async () => {
  const { page } = ada;
  const hasFocus = () => field(ada).evaluate(one => one === document.activeElement);
  await page.getByPlaceholder('Find a channel').focus();
  await page.getByRole('button', { name: 'general', exact: true }).click();
  await expect.poll(hasFocus).toBe(true);

  await field(ben).fill('Out of place');
  await field(ben).press('Enter');
  const message = messageOf(ada, 'Out of place');
  await message.click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Reply' }).click();
  await page.getByText('Replying to Ben').waitFor();
  await message.hover();
  await message.getByRole('button', { name: 'Delete' }).click();
  await page.getByText('Replying to Ben').waitFor({ state: 'detached' });
  await page.locator('article:focus').getByText('This message was deleted.').waitFor();
  await page.keyboard.type('Gone');
  expect(await field(ada).inputValue()).toBe('Gone');
});
