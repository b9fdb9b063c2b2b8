import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { journey } from './journey.ts';

const { cem, backend } = await journey({ people: ['cem'], signedIn: false });
const { page } = cem;
const email = 'mira@example.com';
const password = 'correct horse';

const field = (name: string) => page.getByLabel(name, { exact: true });
const button = (name: string) => page.getByRole('button', { name, exact: true });
const workspace = () => page.getByRole('navigation').first();

/** Follows the link of the newest mail, as the system's browser would. */
async function openMail(subject: string) {
  await expect.poll(() => backend.mails()[0]?.subject).toBe(subject);
  await cem.desktop.openUrl(backend.mails()[0]!.link);
}

async function register(year: number) {
  await button('Create account').click();
  await field('Full name').fill('Mira Novak');
  await field('Username').fill('Mira.N');
  await field('Day').fill('3');
  await field('Month').click();
  await page.getByRole('option', { name: 'March' }).click();
  await field('Year').fill(String(year));
  await field('Country').fill('Germ');
  await page.getByRole('option', { name: 'Germany' }).click();
  await field('Email').fill(email);
  await field('Password').fill(password);
  for (const name of [/^I accept/, /^I have read/]) await page.getByRole('checkbox', { name }).click();
  await page.getByText(/^Available/).waitFor();
  await button('Create account').click();
}

test('whoever is too young learns so, and nothing of the form is kept or sent', async () => {
  await register(new Date().getFullYear() - 15);
  await page.getByText(/minimum age of 16/).waitFor();
  await button('Got it').click();
  await button('Create account').click();
  expect([await field('Full name').inputValue(), await field('Email').inputValue()]).toEqual(['', '']);
  expect(backend.countRequests('auth/v1/signup')).toBe(0);
  await button('Already have an account? Sign in').click();
});

test('a new person registers, and the link of the mail lets them in', async () => {
  await register(1994);
  await page.getByRole('heading', { name: 'Check your email' }).waitFor();
  await openMail('Confirm your email address');
  await workspace().waitFor();
  await button('Log out').click();
});

test('a forgotten password is replaced, which signs out every device', async () => {
  const device = createClient(backend.address, backend.publicKey, { auth: { persistSession: false } });
  const { data } = await device.auth.signInWithPassword({ email, password });
  const token = data.session?.access_token;

  await field('Email or username').fill(email);
  await button('Forgot password').click();
  await button('Send reset link').click();
  await openMail('Choose a new password');
  await field('Password').fill('an even better horse');
  await button('Set a new password').click();
  await page.getByText(/every device is signed out/).waitFor();
  expect((await device.auth.getUser(token)).data.user).toBeNull();

  await openMail('Choose a new password');
  await page.getByText(/expired or was already used/).waitFor();
  await button('Back to sign in').click();
  await field('Password').fill('an even better horse');
  await button('Sign in').click();
  await workspace().waitFor();
});
