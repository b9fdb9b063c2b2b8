import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });

async function open(page: Page, channel: string) {
  await page.getByRole('button', { name: 'Open Small world' }).first().click();
  await page.getByRole('button', { name: channel }).first().click();
}
async function write(page: Page, ...texts: string[]) {
  for (const text of texts) {
    const field = page.getByRole('textbox', { name: /^Message/ });
    await field.pressSequentially(text);
    await field.press('Enter');
  }
}
/** Those of the texts that stand in the channel, from top to bottom. */
async function readOrder(page: Page, texts: readonly string[]) {
  const all = await page.locator('.message-list').innerText();
  return texts.filter(text => all.includes(text)).sort((one, other) => all.indexOf(one) - all.indexOf(other));
}

test('two people talk in a channel as if they sat at one table', async () => {
  await open(ada.page, 'general');
  await open(ben.page, 'general');
  await expect.poll(() => backend.joinedTopics().filter(topic => topic.startsWith('typing:'))).toHaveLength(2);
  await ada.page.getByRole('textbox', { name: /^Message/ }).pressSequentially('Hel');
  await ben.page.getByText('Ada is typing').waitFor();
  await write(ada.page, 'lo Ben');
  await ben.page.getByText('Hello Ben').waitFor();
  await ben.page.getByText('Ada is typing').waitFor({ state: 'detached' });

  const texts = ['Is it raining?', 'I hope not', 'Hello Ada', 'The sun is out'];
  await Promise.all([write(ada.page, ...texts.slice(0, 2)), write(ben.page, ...texts.slice(2))]);
  await expect.poll(() => readOrder(ada.page, texts)).toHaveLength(4);
  const order = await readOrder(ada.page, texts);
  await expect.poll(() => readOrder(ben.page, texts)).toEqual(order);
  await ben.page.reload();
  await open(ben.page, 'general');
  await expect.poll(() => readOrder(ben.page, texts)).toEqual(order);

  backend.trouble.closeChannels();
  await write(ada.page, 'Still there?');
  await ben.page.getByText('Still there?').waitFor();
});

test('nobody listens twice, and who signs out no longer listens', async () => {
  const kinds = () => backend.joinedTopics().map(topic => topic.replace(/:[\da-f]{8}-.*/, ''));
  await expect.poll(kinds).toHaveLength(new Set(kinds()).size * 2);
  await ben.page.getByRole('button', { name: 'Log out' }).click();
  await expect.poll(kinds).toHaveLength(new Set(kinds()).size);
  await ada.page.getByRole('button', { name: 'Log out' }).click();
  await expect.poll(kinds).toEqual([]);
});
