/*
 * Leads one newcomer through everything around an account: a refused age, a mistyped address, an
 * invitation, the first setup and a forgotten password. All of it happens in the window of `cem`,
 * which starts signed out. The tests build on each other: the third makes the account that the
 * fourth sets up and the fifth signs in to. Each of the first four ends where the next one begins,
 * so a test that stops halfway also breaks those after it.
 */
import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { community_invites } from '../backend/modules/communities/invites.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';
import { openMail, register, setUpAccount } from './register.ts';

const { cem, backend } = await journey({ people: ['cem'], signedIn: false });
const email = 'mira@example.com';
const password = 'correct horse';

/**
 * These helpers read `cem.page` on every call, so they go on working after a restart.
 */
const field = (name: string) => cem.page.getByLabel(name, { exact: true });
const button = (name: string) => cem.page.getByRole('button', { name, exact: true });
const workspace = () => cem.page.getByRole('navigation').first();

const newcomer = { fullName: 'Mira Novak', username: 'Mira.N', email, password };

test('whoever is too young learns so, and nothing of the form is kept or sent', async () => {
  // `register` enters 3 March as the birthday. Fifteen years back from this year means 14 or 15
  // years of age on any day, which is below 16.
  await register(cem, { ...newcomer, birthYear: new Date().getFullYear() - 15 });
  await cem.page.getByText(/minimum age of 16/).waitFor();
  await button('Got it').click();
  await button('Create account').click();
  expect([await field('Full name').inputValue(), await field('Email').inputValue()]).toEqual(['', '']);
  expect(backend.countRequests('auth/v1/signup')).toBe(0);
  // Back to the screen for signing in, where `register` expects to begin.
  await button('Already have an account? Sign in').click();
});

test('a mistyped address can be mended, and takes nobody’s username away', async () => {
  // This address has no ending such as `.com` and is refused, while the next one is misspelt but
  // well formed and gets through. The following test registers the same username again and waits
  // until it is available.
  await register(cem, { ...newcomer, email: 'mira@exmaple' });
  await cem.page.getByText('Check that you entered a valid email address.').waitFor();
  await field('Email').fill('mira@exmaple.com');
  await button('Create account').click();
  await button('Use another email').click();
  expect(await field('Email').inputValue()).toBe('mira@exmaple.com');
  await button('Already have an account? Sign in').click();
});

test('a new person follows an invitation, registers, and the link of the mail lets them in', async () => {
  const invitation = { community_id: small.community, code: 'board-games', created_by: smallPeople.ada.id };
  backend.db(community_invites).insert(invitation);
  await cem.desktop.openUrl('zuvan://invite/board-games');
  await cem.page.getByText(/^Your invitation to .+ is kept/).waitFor();
  await register(cem, newcomer);
  await cem.page.getByRole('heading', { name: 'Check your email' }).waitFor();
  // The restart comes before the address is confirmed, so signing in has to offer the mail again.
  await cem.restart();
  await field('Email or username').fill(email);
  await field('Password').fill(password);
  await button('Sign in').click();
  // Counted before the click, so that the comparison really sees the mail that this click sends.
  const mails = backend.mails().length;
  await button('Resend confirmation email').click();
  await expect.poll(() => backend.mails().length).toBe(mails + 1);
  // Starts the app with the link of the newest mail, as if the link had launched it.
  await cem.restart(backend.mails()[0]!.link);
  await cem.page.getByText('Step 1 of 3').waitFor();
});

test('their first setup asks nothing that the invitation has settled, and leads them into the community', async () => {
  // Without a start named, the setup is expected to have three steps instead of five, as the
  // invitation already says where to go.
  await setUpAccount(cem);
  await button('Join community').click();
  await cem.page.getByPlaceholder('Message #general').waitFor();
  await button('Log out').click();
});

test('a forgotten password is replaced, which signs out every device', async () => {
  // A second session outside the app, kept in memory only. Its token is held on to, so that the
  // end can ask the server about precisely this session.
  const device = createClient(backend.address, backend.publicKey, { auth: { persistSession: false } });
  const { data } = await device.auth.signInWithPassword({ email, password });
  const token = data.session?.access_token;

  await field('Email or username').fill(email);
  await field('Password').fill('a forgotten horse');
  await button('Forgot password').click();
  await button('Send reset link').click();
  await openMail(cem, backend, email, 'Choose a new password');
  await field('Password').fill('an even better horse');
  await button('Set a new password').click();
  await cem.page.getByText(/All sessions were signed out/).waitFor();
  // Neither the forgotten password nor the new one may be left in the field.
  expect(await field('Password').inputValue()).toBe('');
  expect((await device.auth.getUser(token)).data.user).toBeNull();

  // The same mail is still the newest, so this opens the used link a second time, and it has to be
  // refused.
  await openMail(cem, backend, email, 'Choose a new password');
  await cem.page.getByText(/reset link is invalid or expired/).waitFor();
  await button('Back to sign in').click();
  await field('Password').fill('an even better horse');
  await button('Sign in').click();
  await workspace().waitFor();
});
