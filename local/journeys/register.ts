import { expect } from 'vitest';
import type { Backend } from '../backend/core/startBackend.ts';
import type { Person } from './openPerson.ts';

interface Newcomer {
  fullName: string;
  username: string;
  email: string;
  password: string;
  birthYear?: number;
}

/** Fills in the form that makes an account, from the screen where people sign in, and sends it. */
export async function register({ page }: Person, { fullName, username, email, password, birthYear = 1994 }: Newcomer) {
  const field = (name: string) => page.getByLabel(name, { exact: true });
  const create = page.getByRole('button', { name: 'Create account', exact: true });
  await create.click();
  await field('Full name').fill(fullName);
  await field('Username').fill(username);
  await field('Day').fill('3');
  await field('Month').click();
  await page.getByRole('option', { name: 'March' }).click();
  await field('Year').fill(String(birthYear));
  await field('Country').fill('Germ');
  await page.getByRole('option', { name: 'Germany' }).click();
  await field('Email').fill(email);
  await field('Password').fill(password);
  for (const name of [/^I accept/, /^I have read/]) await page.getByRole('checkbox', { name }).check();
  await page.getByText(/^Available/).waitFor();
  await create.click();
}

/** Follows the link of the newest mail, which is to have come to this address, as the system's browser would. */
export async function openMail({ desktop }: Person, backend: Backend, recipient: string, subject: string) {
  await expect.poll(() => backend.mails()[0]).toMatchObject({ recipient, subject });
  await desktop.openUrl(backend.mails()[0]!.link);
}

/** Goes through the first setup with what it suggests. Whoever has no invitation also says where they want to start. */
export async function setUpAccount({ page }: Person, start?: string) {
  const next = page.getByRole('button', { name: 'Next', exact: true });
  for (const step of start ? [1, 2, 3] : [1, 2]) {
    await page.getByText(`Step ${step} of ${start ? 5 : 3}`).waitFor();
    if (step === 3) await page.getByRole('radio', { name: start! }).click();
    await next.click();
  }
  const enter = page.getByRole('button', { name: 'Start using Corvela' });
  await next.or(enter).waitFor();
  // Whoever can be followed is suggested on the way.
  if (await next.isVisible()) await next.click();
  await enter.click();
}
