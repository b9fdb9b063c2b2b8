import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { channelEntry } from './community.ts';
import { chooseForMessage, enterChannel, field, messageOf, read, say } from './conversation.ts';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general' });
const hasFocus = () => field(ada).evaluate(one => one === document.activeElement);

test('half-written texts wait in their channels, also for a restart; a sent one is gone', async () => {
  await field(ada).fill('half a thought');
  await enterChannel(ada, 'news');
  await say(ada, 'news for all');
  await read(ada, 'news for all');
  await field(ada).fill('more news');
  await ada.restart();
  await enterChannel(ada);
  expect(await field(ada).inputValue()).toBe('half a thought');
  await enterChannel(ada, 'news');
  expect(await field(ada).inputValue()).toBe('more news');
});

test('whoever sends pictures over a slow line writes on; they arrive too, though the application was restarted', async () => {
  await enterChannel(ada);
  const buffer = readFileSync('assets/brand/app-icon.png');
  const pictures = ['one', 'two', 'three', 'four'].map(name => ({
    name: `${name}.png`,
    mimeType: 'image/png',
    buffer,
  }));
  await ada.page.locator('.chat-composer input[type="file"]').setInputFiles(pictures);
  const hurry = backend.trouble.delay('two.png', 60_000);
  await say(ada, 'Look', 'From this morning', 'I was alone there');
  await read(ben, 'From this morning');
  await read(ben, 'I was alone there');
  expect(await messageOf(ben, 'Look').count()).toBe(0);
  expect(await messageOf(ada, 'Look').locator('img[src^="blob:"]').count()).toBe(4);
  hurry();
  await ada.restart();
  await enterChannel(ada);
  const pictured = messageOf(ben, 'Look').locator('img[src*="message-attachments"]');
  await expect.poll(() => pictured.count()).toBe(4);
  expect(await messageOf(ben, 'Look').count()).toBe(1);

  // As if its address had expired meanwhile.
  await ben.page.route(/two\.png\?token/, route => route.abort(), { times: 1 });
  await messageOf(ben, 'Look').getByRole('button', { name: 'Open two.png' }).click();
  await ben.page.getByRole('button', { name: 'Download' }).click();
  const proposed = () => ben.desktop.recorded('dialog.showSaveDialog');
  await expect.poll(proposed).toEqual([[{ defaultPath: 'two.png' }]]);
  await ben.page.keyboard.press('Escape');
});

test('mentions, commands and emojis are within reach of the keyboard', async () => {
  const { keyboard } = ada.page;
  await field(ada).fill('');
  await keyboard.type('Hi @be');
  await ada.page.getByRole('option', { name: 'Ben' }).waitFor();
  // It takes the name, then leads past the polls to the emojis.
  for (let step = 0; step < 3; step++) await keyboard.press('Tab');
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
  // Each time somebody leaves the list, the browser begins another step.
  const undo = async () => {
    await keyboard.press('ControlOrMeta+Z');
    return field(ada).inputValue();
  };
  await expect.poll(undo).toBe('Hello, wurld');
  await keyboard.press('Enter');
  await read(ben, 'Hello, wurld');
  await keyboard.press('ArrowUp');
  await ada.page.locator('[aria-label="Edit"]:focus').fill('Hello, world');
  await keyboard.press('Enter');
  await read(ben, 'Hello, world');
  await expect.poll(hasFocus).toBe(true);
});

test('what is typed reaches the message that is being written, whatever was pressed before', async () => {
  const { page } = ada;
  await page.getByPlaceholder('Find a channel').focus();
  await channelEntry(ada, 'general').click();
  await expect.poll(hasFocus).toBe(true);

  await say(ben, 'Out of place');
  const message = messageOf(ada, 'Out of place');
  await chooseForMessage(ada, 'Out of place', 'Reply');
  await page.getByText('Replying to Ben').waitFor();
  await message.hover();
  await message.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await page.getByText('Replying to Ben').waitFor({ state: 'detached' });
  await page.getByText('This message was deleted.').waitFor();
  await expect.poll(hasFocus).toBe(true);
  await page.keyboard.type('Gone');
  expect(await field(ada).inputValue()).toBe('Gone');
});
