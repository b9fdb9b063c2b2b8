import type { Page } from 'playwright-core';
import { afterEach, expect, test } from 'vitest';
import { communities, community_members } from '../backend/modules/communities/communities.ts';
import { admit } from '../backend/modules/communities/founding.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { manage } from './community.ts';
import { enterChannel } from './conversation.ts';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });
/** Whatever was open in front of the community. */
afterEach(async () => {
  while (await ada.page.getByRole('dialog').count()) await ada.page.keyboard.press('Escape');
});

test('a community is handed over to exactly the person who was chosen, and back', async () => {
  const { page } = ada;
  const owner = () => backend.db(communities).need(small.community).owner_id;
  const handOver = async (from: typeof ada, to: string) => {
    await manage(from, 'Danger zone');
    await from.page.getByRole('button', { name: 'Transfer ownership' }).click();
    const form = from.page.getByRole('dialog', { name: 'Transfer ownership' });
    await form.getByRole('combobox', { name: 'New owner' }).fill(to);
    await from.page.getByRole('option', { name: to }).click();
    await form.getByLabel('Reason').fill('I am moving to the coast.');
    await form.getByLabel('Type the community’s name to confirm').fill('Small world');
    return form;
  };
  await enterChannel(ada);
  const form = await handOver(ada, 'Ben');
  // Somebody comes, somebody goes, and in the end the answer gets lost.
  admit(backend.db, small.community, smallPeople.cem.id);
  backend.db(community_members).delete({ user_id: smallPeople.dora.id });
  await form.getByLabel('Your password').fill('not my password');
  await form.getByRole('button', { name: 'Transfer ownership' }).click();
  await form.getByText('This password is wrong.').waitFor();
  await form.getByLabel('Your password').fill(smallPeople.ada.password);
  const mend = await loseAnswer(page, 'transfer_community_ownership');
  await form.getByRole('button', { name: 'Transfer ownership' }).click();
  await form.waitFor({ state: 'detached' });
  await mend();
  expect(owner()).toBe(smallPeople.ben.id);
  await Promise.all([page.getByRole('button', { name: 'Danger zone' }).waitFor({ state: 'detached' }), ben.restart()]);

  await enterChannel(ben);
  const back = await handOver(ben, 'Ada');
  await back.getByLabel('Your password').fill(smallPeople.ben.password);
  await back.getByRole('button', { name: 'Transfer ownership' }).click();
  await back.waitFor({ state: 'detached' });
  expect(owner()).toBe(smallPeople.ada.id);
});

test('a community that its owner deletes is gone for everybody', async () => {
  const { page } = ada;
  await enterChannel(ada);
  await manage(ada, 'Danger zone');
  await page.getByRole('button', { name: 'Delete community' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete community' }).click();
  for (const person of [ada, ben]) {
    await person.page.getByRole('button', { name: 'Open Small world' }).first().waitFor({ state: 'detached' });
  }
});

/** The backend does it, and nobody hears of it. */
async function loseAnswer(page: Page, procedure: string): Promise<() => Promise<void>> {
  const address = `**/rpc/${procedure}`;
  await page.route(address, async route => {
    await route.fetch();
    await route.abort();
  });
  return () => page.unroute(address);
}
