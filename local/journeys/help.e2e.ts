import { expect, test } from 'vitest';
import { journey } from './journey.ts';

const { ben, backend } = await journey({ people: ['ben'] });
const subject = () => ben.page.getByRole('textbox', { name: 'Subject' });
const openHelp = () => ben.page.getByRole('button', { name: 'Help & Support' }).click();

test('somebody who is stuck reads what helps and goes there', async () => {
  await openHelp();
  await ben.page.getByPlaceholder('Search help').fill('nobody hears me');
  await ben.page.getByRole('heading', { name: 'Voice and screen sharing' }).waitFor();
  await ben.page.getByRole('button', { name: 'Voice & Video' }).click();
  await ben.page.getByRole('button', { name: 'Test speaker' }).waitFor();
  await ben.page.keyboard.press('Escape');
});

test('what they write to support waits through a restart and an outage, and then arrives', async () => {
  await openHelp();
  await subject().fill('No sound');
  await ben.page.getByRole('textbox', { name: 'Description' }).fill('I hear nobody.');
  await ben.restart();
  await ben.page.getByRole('button', { name: 'Help & Support' }).waitFor();
  await ben.page.keyboard.press('Control+KeyK');
  await ben.page.getByRole('combobox').fill('contact support');
  await ben.page.getByRole('option', { name: 'Report a problem' }).click();
  await subject().waitFor();
  expect(await subject().inputValue()).toBe('No sound');

  const mend = backend.trouble.refuse('functions/v1/email-api', 500);
  await ben.page.getByRole('button', { name: 'Submit securely' }).click();
  await ben.page.getByText('The report could not be prepared. Try again.').waitFor();
  mend();
  await Promise.all([
    ben.page.getByText('Support request received.').waitFor(),
    ben.page.getByRole('button', { name: 'Submit securely' }).click(),
  ]);
  expect(await subject().inputValue()).toBe('');
  expect(backend.mails()[0]).toMatchObject({ recipient: 'support@corvela.test', subject: 'No sound' });
});
