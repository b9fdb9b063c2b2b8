/*
 * Plays one continuous story with two signed-out people: an account, a community, an invitation, a
 * reply. The tests depend on their order, because each goes on from the pages and the backend that
 * the one before left. The invitation link is read from one person's page and opened on the
 * other's desktop, which ties the two halves together.
 */
import { test } from 'vitest';
import { read } from './conversation.ts';
import { journey } from './journey.ts';
import { openMail, register, setUpAccount } from './register.ts';

/* The whole road, as two people go it who have never seen the application. */

const { ada: lena, ben: tom, backend } = await journey({ people: ['ada', 'ben'], signedIn: false });

test('Lena makes an account, the mail lets her in, and she says that she wants a place of her own', async () => {
  const account = {
    fullName: 'Lena Fischer',
    username: 'lena.f',
    email: 'lena@example.com',
    password: 'first evening',
  };
  await register(lena, account);
  await lena.page.getByRole('heading', { name: 'Check your email' }).waitFor();
  await openMail(lena, backend, 'lena@example.com', 'Confirm your email address');
  await setUpAccount(lena, 'Create a community');
});

test('she founds a community and says hello without touching the mouse again', async () => {
  const { page } = lena;
  await page.getByRole('button', { name: 'Continue' }).press('Enter');
  await page.getByLabel('Community name').fill('Photo walks');
  // The bare Enter below waits for nothing by itself, so the check of the name has to be over
  // before it goes out.
  await page.getByText('✓ Available').waitFor();
  await page.keyboard.press('Enter');
  await page.getByRole('checkbox', { name: /^I’ve checked everything/ }).press('Space');
  await page.getByRole('button', { name: 'Create community' }).press('Enter');
  await page.getByPlaceholder('Message #welcome').fill('Who joins me on Sunday?');
  await page.keyboard.press('Enter');
  await page.getByText('Delivered').waitFor();
});

test('she sends a link to Tom, who makes an account on the way and joins', async () => {
  await lena.page.getByRole('button', { name: 'Invite people' }).click();
  await lena.page.getByRole('button', { name: 'Copy link' }).click();
  // The text of the status element is the link itself and goes to `openUrl` as it stands.
  const invitation = await lena.page.getByRole('region', { name: 'Invite link' }).getByRole('status').innerText();
  await lena.page.keyboard.press('Escape');

  await tom.desktop.openUrl(invitation);
  // The invitation has to outlast registration, mail and setup: after them the heading to join
  // appears without the link being opened again.
  await tom.page.getByText(/^Your invitation to .+ is kept/).waitFor();
  await register(tom, { fullName: 'Tom Berger', username: 'tom.b', email: 'tom@example.com', password: 'a warm coat' });
  await openMail(tom, backend, 'tom@example.com', 'Confirm your email address');
  await setUpAccount(tom);
  await tom.page.getByRole('heading', { name: 'Join Photo walks' }).waitFor();
  await tom.page.getByRole('button', { name: 'Join community' }).click();
});

test('he answers her, and she reads it', async () => {
  await tom.page.getByText('Who joins me on Sunday?').hover();
  await tom.page.getByRole('button', { name: 'Reply', exact: true }).click();
  await tom.page.getByText('Replying to Lena Fischer').waitFor();
  // Matches the message field only while it has the focus. The typing below goes to whatever is
  // focused, so this shows that Reply moved the focus there and keeps the answer from landing
  // elsewhere.
  await tom.page.getByPlaceholder('Message #welcome').and(tom.page.locator(':focus')).waitFor();
  await tom.page.keyboard.type('I do, with coffee.');
  await tom.page.keyboard.press('Enter');
  await read(lena, 'I do, with coffee.');
});
