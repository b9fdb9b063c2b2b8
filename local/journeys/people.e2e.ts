import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });
const card = ({ page }: typeof ada, name: string) => page.getByRole('dialog', { name: `Profile preview for ${name}` });
const inList = ({ page }: typeof ada, name: string) =>
  page.locator('.communities-members').getByRole('button', { name });

test('the card of a person opens from the members and from a message, and gives the focus back', async () => {
  await Promise.all([enterChannel(ada), enterChannel(ben)]);
  await inList(ada, 'Ben').click();
  await card(ada, 'Ben').getByText('@ben').waitFor();
  await ada.page.keyboard.press('Escape');
  await card(ada, 'Ben').waitFor({ state: 'detached' });

  await ben.page.getByPlaceholder('Message #general').fill('Hello Ada');
  await ben.page.keyboard.press('Enter');
  const author = ada.page.getByRole('article').filter({ hasText: 'Hello Ada' }).getByRole('button', { name: 'Ben' });
  await author.last().press('Enter');
  await card(ada, 'Ben').getByRole('button', { name: 'Add friend' }).waitFor();
  await ada.page.keyboard.press('Escape');
  await expect.poll(() => author.last().evaluate(button => button === document.activeElement)).toBe(true);
});

test('the card keeps its size while the details are on their way', async () => {
  const mend = backend.trouble.delay('rpc/get_profile_domain_v1', 700);
  await inList(ada, 'Dora').click();
  await card(ada, 'Dora').getByText('@dora').waitFor();
  const measure = () => card(ada, 'Dora').evaluate(({ clientHeight }) => clientHeight);
  const early = await measure();
  await card(ada, 'Dora').getByText('On Corvela since').waitFor();
  expect(await measure()).toBe(early);
  mend();
  await ada.page.keyboard.press('Escape');
});

test('who is there for friends only shows others nothing, from the next look on', async () => {
  const dora = createClient(backend.address, backend.publicKey);
  await dora.auth.signInWithPassword(smallPeople.dora);
  const { data } = await dora.rpc('get_own_profile_privacy_v3');
  const parts = Object.entries(data[0]).filter(([name]) => name.startsWith('show_'));
  const show = (next_visibility: string) =>
    dora.rpc('update_profile_privacy_v3', {
      next_visibility,
      ...Object.fromEntries(parts.map(([name, isShown]) => [`next_${name}`, isShown])),
    });
  for (const [visibility, text] of [
    ['friends', 'This profile is private.'],
    ['everyone', 'On Corvela since'],
  ] as const) {
    expect((await show(visibility)).error).toBeNull();
    await inList(ada, 'Dora').click();
    await card(ada, 'Dora').getByText(text).waitFor();
    await ada.page.keyboard.press('Escape');
  }
});

test('two people become friends', async () => {
  await inList(ada, 'Ben').click();
  await card(ada, 'Ben').getByRole('button', { name: 'Add friend' }).click();
  await inList(ben, 'Ada').click();
  await card(ben, 'Ada').getByRole('button', { name: 'Accept' }).click();
  for (const [person, name] of [
    [ada, 'Ben'],
    [ben, 'Ada'],
  ] as const) {
    await card(person, name).getByText('Your friend').waitFor();
    await person.page.keyboard.press('Escape');
  }
});

test('what a blocked person wrote is gone, until they are unblocked', async () => {
  const { page } = ada;
  await inList(ada, 'Ben').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Block user' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Block user' }).click();
  await page.getByText('Hello Ada').waitFor({ state: 'detached' });

  await inList(ada, 'Ben').click();
  await card(ada, 'Ben').getByRole('button', { name: 'Unblock' }).click();
  await page.getByText('Hello Ada').waitFor();
  await card(ada, 'Ben').getByRole('button', { name: 'Add friend' }).waitFor();
});

test('somebody from nowhere near is found by name', async () => {
  const { page } = ada;
  await page.keyboard.press('Escape');
  await page.keyboard.press('Control+K');
  await page.keyboard.type('cem');
  await page.getByRole('option', { name: 'Cem' }).waitFor();
  await page.keyboard.press('Enter');
  await card(ada, 'Cem').getByRole('button', { name: 'Follow' }).click();
  await card(ada, 'Cem').getByRole('button', { name: 'Unfollow' }).waitFor();
});

test('a report reaches the moderators, who ban somebody and let them back in', async () => {
  const { page } = ada;
  await page.keyboard.press('Escape');
  await inList(ben, 'Dora').click({ button: 'right' });
  await ben.page.getByRole('menuitem', { name: 'Report user' }).click();
  await ben.page.getByRole('button', { name: 'Send report' }).click();
  await ben.page.getByText('Report received').waitFor();

  await inList(ada, 'Ben').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Ban member' }).click();
  await page.getByLabel('Reason').fill('Tells on others');
  await page.getByRole('button', { name: 'Ban this member' }).click();
  await inList(ada, 'Ben').waitFor({ state: 'detached' });

  await page.getByRole('button', { name: 'Open community settings' }).click();
  await page.getByText('Moderation', { exact: true }).click();
  await page.getByText('Dora · Spam or scam').waitFor();
  await page.getByRole('button', { name: 'Lift ban' }).click();
  await page.getByLabel('Reason').last().fill('Had a point');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Lift ban' }).click();
  await page.getByText('Bans and timeouts').waitFor({ state: 'detached' });
});
