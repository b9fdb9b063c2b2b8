import { expect, test } from 'vitest';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';

const { ada } = await journey({ people: ['ada'] });
const palette = () => ada.page.getByRole('dialog', { name: 'Search and command palette' });
const place = () => ada.page.locator('.server-button[aria-current="page"]');

test('one key and a few letters lead anywhere, and back to what was being written', async () => {
  const { page } = ada;
  const field = (channel: string) => page.getByPlaceholder(`Message #${channel}`).and(page.locator(':focus'));
  await page.getByRole('button', { name: 'Open Small world' }).waitFor();
  await page.keyboard.press('Control+K');
  await page.keyboard.type('small');
  await page.keyboard.press('Enter');
  await place().waitFor();
  await field('general').waitFor();
  await page.keyboard.press('Control+K');
  await palette().waitFor();
  await page.keyboard.press('Escape');
  await palette().waitFor({ state: 'detached' });
  expect(await place().count()).toBe(1);
  await field('general').waitFor();

  await page.getByRole('button', { name: 'Open search' }).press('Enter');
  await page.keyboard.type('news');
  await page.getByRole('option', { name: 'news' }).waitFor();
  await page.keyboard.press('Enter');
  await field('news').waitFor();
});

test('a locked window tells nothing until its person is back, not even after a restart', async () => {
  const name = 'Small world';
  await ada.page.keyboard.press('Control+Shift+L');
  await ada.page.getByRole('dialog', { name: 'Corvela app locked' }).waitFor();
  await expect.poll(() => ada.page.getByText(name).first().isVisible()).toBe(false);

  await ada.restart();
  const { page } = ada;
  const password = page.getByLabel('Account password');
  await password.waitFor();
  expect(await page.getByText(name).first().isVisible()).toBe(false);
  await page.keyboard.press('Control+K');
  expect(await palette().count()).toBe(0);
  await password.fill(smallPeople.ada.password);
  await page.keyboard.press('Enter');
  await page.locator('[data-nav-key="communities"].is-active').waitFor();
});

test('unsaved work is lost to no link and no press unless the person says so', async () => {
  const { page } = ada;
  const question = page.getByRole('dialog', { name: 'Leave without saving?' });
  const section = (name: string) => page.getByRole('navigation').getByRole('button', { name, exact: true });
  const name = page.getByLabel('Community name');
  await enterChannel(ada);
  await page.getByRole('button', { name: 'Open community settings' }).click();
  await section('Settings').click();
  await name.fill('Smaller world');
  await ada.desktop.openUrl(`zuvan://community/${small.community}/channel/${small.news}`);
  await question.getByRole('button', { name: 'Stay' }).click();
  expect(await name.inputValue()).toBe('Smaller world');
  await section('Roles').click();
  await question.getByRole('button', { name: 'Leave' }).click();
  await page.locator('[data-admin-section="roles"]').waitFor();
  expect(await place().count()).toBe(1);
});
