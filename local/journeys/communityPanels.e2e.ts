import { expect, test } from 'vitest';
import { small } from '../backend/world/smallWorld.ts';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, cem } = await journey({ people: ['ada', 'ben', 'cem'] });
const openPanel = ({ page }: Person) => page.getByRole('button', { name: 'Open community settings' }).click();
const dialog = ({ page }: Person, name: string) => page.getByRole('dialog', { name });

test('an owner goes through the management by mouse and by keyboard', async () => {
  await enterChannel(ada);
  await openPanel(ada);
  const center = dialog(ada, 'Manage Small world');
  const places = center.getByRole('navigation').getByRole('button');
  const section = center.locator('[data-admin-section]');
  await places.filter({ hasText: 'Invitations' }).click();
  await center.locator('[data-admin-section="invites"]').waitFor();

  await ada.page.keyboard.press('Home');
  const names = await places.allTextContents();
  for (const name of names.slice(0, -1)) {
    await ada.page.keyboard.press('Enter');
    await center.getByRole('region', { name, exact: true }).waitFor();
    await expect.poll(() => section.innerText()).not.toBe('');
    await ada.page.keyboard.press('ArrowDown');
  }
  await ada.page.keyboard.press('Enter');
  await ada.page.getByText('Our community pledge').waitFor();
  await ada.page.keyboard.press('Escape');
  await section.waitFor();
  await ada.page.keyboard.press('Escape');
  await center.waitFor({ state: 'detached' });
  await ada.page.locator('[aria-label="Open community settings"]:focus').waitFor();
});

test('a member finds the way out of the community, and a visitor the way in', async () => {
  await enterChannel(ben);
  await openPanel(ben);
  await dialog(ben, 'Small world').getByRole('button', { name: 'Leave community' }).click();
  await ben.page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();

  await cem.page.locator('[data-nav-key="communities"]').waitFor();
  await cem.desktop.openUrl(`zuvan://community/${small.community}`);
  await openPanel(cem);
  await dialog(cem, 'Small world').getByRole('button', { name: 'Join community' }).click();
  await dialog(cem, 'Join Small world').getByRole('button', { name: 'Join community' }).click();
  await cem.page.getByPlaceholder('Message #general').waitFor();
});
