/*
 * Plays how Ben learns of a mention or a friend request, by a card outside his main window and by
 * the count at the bell. Ada acts through a client of her own against the same backend, so what
 * Ben sees has come to him through that backend. The tests share one window and have to run in
 * order: each starts from the place and the count that the one before left, and a notice still
 * unread would falsify the exact numbers awaited next.
 */
import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';

const { ben, backend } = await journey({ people: ['ben'] });

/** Ada is elsewhere: only what she does arrives here. */
const ada = createClient(backend.address, backend.publicKey);
// The client keeps this session and sends it with each later call, so it has to be there before
// the first write.
await ada.auth.signInWithPassword(smallPeople.ada);
/**
 * A refusal comes back as an error in the result and isn't thrown. It would show up later, as a
 * wait for a card that runs out.
 */
const write = (message_body: string) =>
  ada.rpc('send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id: small.general,
    message_body,
  });
const chat = () => ben.page.locator('#zuvan-main-content');
const bell = () => ben.page.locator('.shell-bell');

test('a mention comes to the inbox and on a card, and is read where the card leads to', async () => {
  await ben.page.getByRole('button', { name: 'Open Small world' }).waitFor();
  await write('@ben the lamp is lit');
  const cards = await ben.cards('Corvela notifications');
  // A card stays as long as somebody points at it.
  await cards.getByRole('heading', { name: 'Ada mentioned you' }).hover();
  await bell().getByText('1', { exact: true }).waitFor();
  await bell().getByRole('button').click();
  const panel = ben.page.getByRole('dialog', { name: 'Notifications' });
  await panel.getByRole('article', { name: 'Ada mentioned you' }).waitFor();

  await cards.getByRole('button', { name: 'Open conversation' }).click();
  await ben.page.getByRole('textbox', { name: 'Message' }).waitFor();
  await chat().getByText('the lamp is lit').waitFor();
  await bell().getByText('1', { exact: true }).waitFor({ state: 'detached' });
});

test('a card that stood there while another was used still does what it says', async () => {
  // Nobody is told of what they are reading.
  await ben.page.getByRole('button', { name: 'Open Feed' }).click();
  await ada.rpc('send_friend_request', { target_user_id: smallPeople.ben.id });
  await write('@ben say yes');
  const cards = await ben.cards('Corvela notifications');
  // Pointing at this card keeps it there while the button of the other one is pressed.
  await cards.getByRole('button', { name: 'Accept' }).hover();
  await cards.getByRole('button', { name: 'Open conversation' }).click();
  await cards.getByRole('button', { name: 'Accept' }).click();
  const accepted = async () => {
    const { data } = await ada.from('notifications').select('title').eq('notification_type', 'friend_request_accepted');
    return data;
  };
  await expect.poll(accepted).toEqual([{ title: 'Ben' }]);
  await bell().getByText('1', { exact: true }).waitFor({ state: 'detached' });
});

test('the inbox answers a request in place and leads to a message; both are read then', async () => {
  await ben.page.getByRole('button', { name: 'Open Feed' }).click();
  const cem = createClient(backend.address, backend.publicKey);
  await cem.auth.signInWithPassword(smallPeople.cem);
  await cem.rpc('send_friend_request', { target_user_id: smallPeople.ben.id });
  await write('@ben look up');
  // The request and the mention make 2. Accepting takes it to 1, and opening the message takes
  // away the last.
  await bell().getByText('2', { exact: true }).waitFor();
  await bell().getByRole('button').click();
  const panel = ben.page.getByRole('dialog', { name: 'Notifications' });
  await panel.getByRole('button', { name: 'Accept' }).click();
  await bell().getByText('1', { exact: true }).waitFor();
  await panel.getByRole('button', { name: /look up/ }).click();
  await chat().locator('.message-search-highlight', { hasText: 'look up' }).waitFor();
  await bell().getByText('1', { exact: true }).waitFor({ state: 'detached' });
});
