import { expect, test } from 'vitest';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** Nobody has agreed yet how somebody finds that a business wants them in its team. */
const { ada, ben, cem } = await journey({ people: ['ada', 'ben', 'cem'], agreed: false });

const goToBusiness = ({ page }: Person) => page.getByRole('button', { name: 'Business', exact: true }).click();
const panelOf = ({ page }: Person) => page.getByRole('region', { name: 'Small Kettles' });
const section = (person: Person, name: string) => panelOf(person).getByRole('button', { name, exact: true });
const viewProfile = (person: Person) => section(person, 'View profile').click();

test('what the owner writes is read by others, and whoever accepts an invitation gets in with their role', async () => {
  await goToBusiness(ada);
  await section(ada, 'Settings').click();
  await ada.page.getByRole('textbox', { name: 'About' }).fill('Kettles with a past.');
  await ada.page.getByRole('button', { name: 'Save' }).click();
  await ada.page.getByText('Settings saved.').waitFor();
  await goToBusiness(ben);
  await viewProfile(ben);
  await ben.page.getByText('Kettles with a past.').waitFor();

  await section(ada, 'Team').click();
  await ada.page.getByRole('button', { name: 'Invite member' }).click();
  await ada.page.getByRole('textbox', { name: /^Corvela username/ }).fill('@cem');
  await ada.page.getByRole('button', { name: 'Create invitation' }).click();
  await ada.page.getByText('Invitation pending').waitFor();

  await goToBusiness(cem);
  await cem.page.getByRole('button', { name: 'Accept' }).click();
  await section(cem, 'Settings').click();
  const about = cem.page.getByRole('textbox', { name: 'About' });
  expect(await about.getAttribute('readonly')).not.toBeNull();

  // What somebody may do changes before their eyes.
  await section(ada, 'Overview').click();
  await section(ada, 'Team').click();
  await ada.page.getByRole('combobox', { name: 'Role @cem' }).click();
  await ada.page.getByRole('option', { name: 'Admin', exact: true }).click();
  await expect.poll(() => about.getAttribute('readonly')).toBeNull();

  await cem.restart();
  await goToBusiness(cem);
  await section(cem, 'Team').click();
  await cem.page.getByText('@ada').waitFor();
  expect(await cem.page.getByRole('button', { name: 'Invite member' }).count()).toBe(0);
});
