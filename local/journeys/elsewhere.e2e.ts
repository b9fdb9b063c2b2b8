import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { channels, communities, community_members } from '../backend/modules/communities/communities.ts';
import { admit, foundCommunity } from '../backend/modules/communities/founding.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';

const { ben, backend } = await journey({ people: ['ben'] });

/** Ada is elsewhere: only what she does arrives here. */
const ada = createClient(backend.address, backend.publicKey);
await ada.auth.signInWithPassword(smallPeople.ada);
const write = (message_body: string, target_channel_id: string = small.general) =>
  ada.rpc('send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id,
    message_body,
  });
const badge = () => ben.page.locator('[data-nav-key="communities"]').innerText();
const channel = (name: string) => ben.page.getByRole('button', { name, exact: true });

test('what waits shows wherever somebody is, and a mention leads into a channel that is new', async () => {
  await enterChannel(ben);
  await ben.page.getByRole('button', { name: 'Open Feed' }).click();
  await write('Who has the ladder?');
  await expect.poll(badge).toContain('1');

  const { id } = backend.db(channels).insert({ community_id: small.community, name: 'ladders', position: 3 });
  await write('@ben here is a place for it', id);
  await expect.poll(badge).toContain('2');
  await ben.page.locator('.shell-bell').getByRole('button').click();
  await ben.page.getByRole('dialog', { name: 'Notifications' }).getByText('here is a place for it').click();
  await ben.page.getByPlaceholder('Message #ladders').waitFor();
  await expect.poll(() => channel('general').getAttribute('aria-description')).toBe('Unread');
});

test('whoever is removed while writing writes to nobody else', async () => {
  const owner_id = smallPeople.ada.id;
  const choir = foundCommunity(backend.db, { owner_id, name: 'Choir', slug: 'choir', visibility: 'private' });
  backend.db(channels).insert({ community_id: choir.id, name: 'rehearsals', position: 0 });
  const { id } = admit(backend.db, choir.id, smallPeople.ben.id);
  await ben.page.getByRole('button', { name: 'Open Choir' }).first().click();
  await ben.page.getByPlaceholder('Message #rehearsals').pressSequentially('Between us');
  backend.db(community_members).delete({ id });
  await ben.page.getByText('You’re no longer in Choir.').waitFor();
  await ben.page.keyboard.type(', she sings off key');
  await ben.page.keyboard.press('Enter');
  await enterChannel(ben);
  expect(await ben.page.getByPlaceholder('Message #general').inputValue()).toBe('');
  expect(await ben.page.getByText('off key').count()).toBe(0);
});

test('a community that was renamed meanwhile is called so, and without a connection nobody is there', async () => {
  backend.db(communities).update({ id: small.community }, { name: 'Little world' });
  await ben.page.getByRole('button', { name: 'Open Little world' }).first().waitFor();
  const session = { target_session_id: 'ada', target_status: 'online', share_presence: true };
  await ada.rpc('set_my_presence_session', session);
  await ben.page.getByLabel('Ada status: Online').waitFor();
  await ben.page.context().setOffline(true);
  await ben.page.getByLabel('Ada status: Offline').waitFor();
  await ben.page.context().setOffline(false);
  await ben.page.getByLabel('Ada status: Online').waitFor();
});
