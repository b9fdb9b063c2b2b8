import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { presence_sessions } from '../backend/modules/people/presence.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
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
/** How Ada stands in Ben's list of members. */
const sees = (status: string) => ben.page.getByLabel(`Ada status: ${status}`).waitFor();
/** Those of the texts that stand in the channel, from top to bottom. */
async function readOrder(page: Page, texts: readonly string[]) {
  const all = await page.locator('.message-list').innerText();
  return texts.filter(text => all.includes(text)).sort((one, other) => all.indexOf(one) - all.indexOf(other));
}

test('two people talk in a channel as if they sat at one table', async () => {
  await open(ada.page, 'general');
  await open(ben.page, 'general');
  await sees('Online');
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

test('others see who is there, as the person wants it, also after a restart', async () => {
  const choose = async (status: string) => {
    await ada.page.getByRole('button', { name: /^Your status/ }).click();
    await ada.page.getByRole('menuitemradio', { name: status }).click();
  };
  await sees('Online');
  await choose('Invisible');
  await sees('Offline');
  await choose('Away');
  await sees('Idle');
  await ada.restart();
  await sees('Idle');
  // A window that has closed leaves nobody behind.
  await expect.poll(() => backend.db(presence_sessions).where({ user_id: smallPeople.ada.id })).toHaveLength(1);
});

test('nobody listens twice, and who signs out no longer listens', async () => {
  await open(ada.page, 'general');
  const benIsHere = ada.page.getByLabel('Ben status: Online');
  await benIsHere.waitFor();
  /** The kinds of channels to which not exactly so many listen. */
  const exceptions = (listeners: number) => {
    const kinds = Map.groupBy(backend.joinedTopics(), topic => topic.replace(/:[\da-f]{8}-.*/, ''));
    return [...kinds].filter(([, topics]) => topics.length !== listeners).map(([kind]) => kind);
  };
  await expect.poll(() => exceptions(2)).toEqual([]);
  await ben.page.getByRole('button', { name: 'Log out' }).click();
  await expect.poll(() => exceptions(1)).toEqual([]);
  await benIsHere.waitFor({ state: 'detached' });
  await ada.page.getByRole('button', { name: 'Log out' }).click();
  await expect.poll(() => backend.joinedTopics()).toEqual([]);
});
