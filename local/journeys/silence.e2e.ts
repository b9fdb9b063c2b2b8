import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';

const { ben, backend } = await journey({ people: ['ben'] });

async function connect(name: 'ada' | 'ben') {
  const client = createClient(backend.address, backend.publicKey, { auth: { storageKey: name } });
  await client.auth.signInWithPassword(smallPeople[name]);
  return client;
}
/** Ada is elsewhere, and so is what Ben wrote before. */
const [ada, benElsewhere] = [await connect('ada'), await connect('ben')];

async function write(client: typeof ada, message_body: string, target_reply_to_message_id?: string) {
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const { data } = await client.rpc('send_text_message_idempotent', {
    ...place,
    message_body,
    target_reply_to_message_id,
  });
  return data[0].id as string;
}

const unread = (count: number) => ben.page.locator('.shell-bell').getByText(`${count}`, { exact: true }).waitFor();
async function findInMenu(entry: string) {
  await ben.page.locator('[data-nav-key="communities"]').click();
  await ben.page.locator('.server-button').click({ button: 'right' });
  return ben.page.getByRole('menuitem', { name: entry });
}

test('whoever wants silence hears of mentions alone, and finds everything in the inbox', async () => {
  const question = await write(benElsewhere, 'Who has the ladder?');
  await (await findInMenu('Mute community')).click();
  await ben.page.locator('[data-nav-key=settings]').click();
  await ben.page.locator('[data-settings-section="Notifications"]').click();
  await ben.page.getByRole('switch', { name: /^Quiet hours/ }).click();
  await ben.page.getByLabel('From', { exact: true }).fill('00:00');
  await ben.page.getByLabel('To', { exact: true }).fill('23:59');
  await ben.page.keyboard.press('Escape');

  await write(ada, 'I have it', question);
  await unread(1);
  await write(ada, '@ben come and get it');
  const cards = await ben.cards('Corvela notifications');
  await cards.getByRole('heading', { name: 'Ada mentioned you' }).waitFor();
  expect(await cards.getByRole('heading').count()).toBe(1);
  await unread(2);
  await ben.restart();
  await unread(2);
  await (await findInMenu('Unmute community')).click();
});

test('nothing of one person reaches the next at the same machine, and everything lives on after lost channels', async () => {
  await (await findInMenu('Mute community')).click();
  const field = ben.page.getByPlaceholder('Message #general');
  await enterChannel(ben);
  await field.fill('Not for everybody');
  const mend = backend.trouble.refuse('GET /rest/v1/notifications', 500);
  await ben.page.getByRole('button', { name: 'Log out' }).click();
  await ben.page.getByLabel('Email or username').fill('dora');
  await ben.page.getByLabel('Password', { exact: true }).fill(smallPeople.dora.password);
  await ben.page.keyboard.press('Enter');
  await enterChannel(ben);
  expect(await field.inputValue()).toBe('');
  await (await findInMenu('Mute community')).waitFor();
  await ben.page.keyboard.press('Escape');
  expect(await ben.page.locator('.shell-bell').innerText()).toBe('');
  mend();

  backend.trouble.closeChannels();
  await write(ada, '@dora are you there?');
  await unread(1);
});
