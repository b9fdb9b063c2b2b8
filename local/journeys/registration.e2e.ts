import { expect, test } from 'vitest';
import { journey } from './journey.ts';

const { cem, backend } = await journey({ people: ['cem'], signedIn: false });
const { page } = cem;

const field = (name: string) => page.getByLabel(name, { exact: true });
const button = (name: string) => page.getByRole('button', { name, exact: true });
const workspace = () => page.getByRole('navigation').first();

/** Follows the link of the newest mail, as the system's browser would. */
const openMail = async (recipient: string) => {
  await expect.poll(() => backend.mails()[0]?.recipient).toBe(recipient);
  const link = backend.mails()[0]?.link ?? '';
  await cem.desktop.openUrl(link);
  return link;
};

async function fillForm(year: string) {
  await field('Full name').fill('Mira Novak');
  await field('Username').fill('Mira.N');
  await field('Day').fill('3');
  await field('Month').click();
  await page.getByRole('option', { name: 'March' }).click();
  await field('Year').fill(year);
  await field('Country').fill('Germ');
  await page.getByRole('option', { name: 'Germany' }).click();
  await field('Email').fill('mira@example.com');
  await field('Password').fill('correct horse');
  for (const name of [/^I accept/, /^I have read/]) await page.getByRole('checkbox', { name }).click();
  await page.getByText(/^Available/).waitFor();
  await button('Create account').click();
}

test('whoever is too young learns so, and nothing of the form is kept or sent', async () => {
  await button('Create account').click();
  await fillForm(String(new Date().getFullYear() - 15));
  await page.getByText(/minimum age of 16/).waitFor();
  await button('Got it').click();
  await button('Create account').click();
  expect([await field('Full name').inputValue(), await field('Email').inputValue()]).toEqual(['', '']);
  expect(backend.countRequests('auth/v1/signup')).toBe(0);
});

test('a new person registers, confirms the address and is in', async () => {
  await fillForm('1994');
  await page.getByRole('heading', { name: 'Check your email' }).waitFor();
  await openMail('mira@example.com');
  await workspace().waitFor();
});
