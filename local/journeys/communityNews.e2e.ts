/*
 * Checks that news reaches ben's page wherever he is: messages, a removal, a new name, and who is
 * present. Only he has a page; ada acts through signInElsewhere, and other changes are written
 * straight into the backend's tables. So whatever changes on his screen has come from outside it.
 */
import { expect, test } from 'vitest';
import { channels, communities, community_members } from '../backend/modules/communities/communities.ts';
import { admit, foundCommunity } from '../backend/modules/communities/founding.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { channelEntry } from './community.ts';
import { enterChannel, field } from './conversation.ts';
import { sayElsewhere, signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

const { ben, backend } = await journey({ people: ['ben'], channel: 'general' });
const ada = await signInElsewhere(backend, 'ada');

const badge = () => ben.page.locator('[data-nav-key="communities"]').innerText();

test('what waits shows wherever somebody is, and a mention leads into a channel that is new', async () => {
  await ben.page.getByRole('button', { name: 'Home', exact: true }).click();
  // Until home is there, he still reads the channel.
  await ben.page.getByRole('heading', { name: /^Good / }).waitFor();
  await sayElsewhere(ada, 'Who has the ladder?');
  await expect.poll(badge).toContain('1');

  // The channel is made while ben's page is already open, so the mention has to lead him to one
  // that wasn't there when he started.
  const { id } = backend.db(channels).insert({ community_id: small.community, name: 'ladders', position: 3 });
  await sayElsewhere(ada, '@ben here is a place for it', { channel: id });
  await expect.poll(badge).toContain('2');
  await ben.page.locator('.shell-bell').getByRole('button').click();
  await ben.page.getByRole('dialog', { name: 'Notifications' }).getByText('here is a place for it').click();
  await ben.page.getByPlaceholder('Message #ladders').waitFor();
  // Following the mention has not marked the first message as read: general still waits.
  await expect.poll(() => channelEntry(ben, 'general').getAttribute('aria-description')).toBe('Unread');
});

test('whoever is removed while writing writes to nobody else', async () => {
  const owner_id = smallPeople.ada.id;
  const choir = foundCommunity(backend.db, { owner_id, name: 'Choir', slug: 'choir', visibility: 'private' });
  backend.db(channels).insert({ community_id: choir.id, name: 'rehearsals', position: 0 });
  // The id is that of ben's membership, and deleting this row below is what removes him.
  const { id } = admit(backend.db, choir.id, smallPeople.ben.id);
  await ben.page.getByRole('button', { name: 'Open Choir' }).first().click();
  await ben.page.getByPlaceholder('Message #rehearsals').pressSequentially('Between us');
  const notice = ben.page.getByText('You’re no longer in Choir.');
  // The wait for the notice starts before the deletion, so a notice that shows only briefly is not
  // missed.
  await Promise.all([notice.waitFor(), backend.db(community_members).delete({ id })]);
  // The keys go to whatever has the focus now, as they would if ben simply went on typing.
  await ben.page.keyboard.type(', she sings off key');
  await ben.page.keyboard.press('Enter');
  await enterChannel(ben);
  // The half sentence must have ended up neither as a draft in general nor, as the next line
  // checks, as text on the page.
  expect(await field(ben).inputValue()).toBe('');
  expect(await ben.page.getByText('off key').count()).toBe(0);
});

test('a community is called as it is now, and without a connection nobody is there', async () => {
  await enterChannel(ben);
  backend.db(communities).update({ id: small.community }, { name: 'Little world' });
  await ben.page.getByRole('button', { name: 'Open Little world' }).first().waitFor();
  const session = { target_session_id: 'ada', target_status: 'online', share_presence: true };
  await ada.rpc('set_my_presence_session', session);
  await ben.page.getByLabel('Ada status: Online').waitFor();
  // Only ben's connection is cut, and ada's session stays as it was. So she must turn Offline on
  // his page, and Online again without reporting anew.
  await ben.page.context().setOffline(true);
  await ben.page.getByLabel('Ada status: Offline').waitFor();
  await ben.page.context().setOffline(false);
  await ben.page.getByLabel('Ada status: Online').waitFor();
});
