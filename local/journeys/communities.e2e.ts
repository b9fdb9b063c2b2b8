import type { Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { communities } from '../backend/modules/communities/communities.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });
const owl = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
const channel = ({ page }: typeof ada, name: string) => page.getByRole('button', { name, exact: true });
const choose = async (name: string, item: string) => {
  await channel(ada, name).click({ button: 'right' });
  await ada.page.getByRole('menuitem', { name: item }).click();
};

test('a channel is created, renamed and deleted from the menus, and others see each step', async () => {
  for (const { page } of [ada, ben]) {
    await page.getByRole('button', { name: 'Open Small world' }).click();
    await page.getByRole('button', { name: 'general', exact: true }).waitFor();
  }
  await ada.page.getByText(/^\d+ members$/).click({ button: 'right' });
  await ada.page.getByRole('menuitem', { name: 'Create channel' }).click();
  await ada.page.getByLabel('Channel name').fill('Late Nights');
  await ada.page.keyboard.press('Enter');
  await channel(ben, 'late-nights').click();

  await choose('late-nights', 'Edit channel');
  await ada.page.getByLabel('Channel name').fill('early birds');
  await ada.page.getByRole('button', { name: 'Save changes' }).click();
  await channel(ben, 'early-birds').waitFor();

  await choose('early-birds', 'Delete channel');
  await ada.page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await channel(ben, 'early-birds').waitFor({ state: 'detached' });
  // Whoever had it open is somewhere else now.
  for (const { page } of [ada, ben]) {
    await expect.poll(() => page.locator('.channel-type-text[aria-current="page"]').count()).toBe(1);
  }
});

test('a channel tells what waits in it, and a search opens what was closed', async () => {
  const { page } = ada;
  const write = async ({ page }: typeof ada, text: string) => {
    await page.getByRole('textbox', { name: /^Message/ }).fill(text);
    await page.keyboard.press('Enter');
  };
  const waiting = (name: string) => channel(ada, name).getAttribute('aria-description');
  await enterChannel(ben);
  await enterChannel(ada, 'news');
  await page.getByRole('textbox', { name: /^Message/ }).fill('Half the news');
  await channel(ada, 'back-room').click();
  await expect.poll(() => waiting('news')).toBe('Draft');
  await write(ben, 'Anybody here?');
  await expect.poll(() => waiting('general')).toBe('Unread');
  await write(ben, 'You, @ada?');
  await expect.poll(() => waiting('general')).toBe('1 mention');
  await channel(ada, 'general').click();
  await expect.poll(() => waiting('general')).toBeNull();

  await page.getByRole('button', { name: 'Other channels', exact: true }).click();
  await channel(ada, 'news').waitFor({ state: 'detached' });
  const search = page.getByRole('searchbox', { name: 'Find a channel' });
  await search.fill('new');
  await channel(ada, 'news').waitFor();
  await search.fill('');
  await channel(ada, 'news').waitFor({ state: 'detached' });
});

test('a community is founded in three steps, once, also when its first answer gets lost', async () => {
  const { page } = ada;
  const loseAnswer = async (route: Route) => {
    await route.fetch();
    await route.abort();
  };
  await page.route('**/rpc/create_addressed_community_v1', loseAnswer, { times: 1 });
  await page.getByRole('button', { name: 'Create community' }).first().click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Community name').fill('Night Owls');
  await page.getByLabel('Community logo').setInputFiles({ name: 'owl.png', mimeType: 'image/png', buffer: owl });
  await page.getByText('Available').waitFor();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('radio', { name: 'Friends' }).click();
  await page.getByRole('checkbox', { name: /^I’ve checked/ }).click();
  await page.getByRole('button', { name: 'Create community' }).last().dblclick();
  await page.getByRole('dialog').getByRole('alert').waitFor();
  await page.getByRole('button', { name: 'Create community' }).last().click();
  await channel(ada, 'photos').waitFor();
  const found = () => backend.db(communities).where({ owner_id: smallPeople.ada.id, name: 'Night Owls' });
  await expect.poll(() => found().map(community => community.icon_url)).toEqual([expect.stringContaining('/icon/')]);

  await ada.restart();
  await ada.page.getByRole('button', { name: 'Open Night Owls' }).first().click();
  await channel(ada, 'photos').waitFor();
});
