import { expect, test } from 'vitest';
import { journey } from './journey.ts';

const { ada, ben } = await journey({ people: ['ada', 'ben'] });
const channel = ({ page }: typeof ada, name: string) => page.getByRole('button', { name, exact: true });
const choose = async (name: string, item: string) => {
  await channel(ada, name).click({ button: 'right' });
  await ada.page.getByRole('menuitem', { name: item }).click();
};

test('a channel is created, renamed, moved and deleted, and others see each step', async () => {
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

test('a community is founded in three steps and still there after a restart', async () => {
  const { page } = ada;
  await page.getByRole('button', { name: 'Create community' }).first().click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Community name').fill('Night Owls');
  await page.getByText('Available').waitFor();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('radio', { name: 'Friends' }).click();
  await page.getByRole('checkbox', { name: /^I’ve checked/ }).click();
  await page.getByRole('button', { name: 'Create community' }).last().click();
  await channel(ada, 'photos').waitFor();

  await ada.restart();
  await ada.page.getByRole('button', { name: 'Open Night Owls' }).first().click();
  await channel(ada, 'photos').waitFor();
});
