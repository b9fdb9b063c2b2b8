/*
 * Takes communities through their life in the pages of three people: channels come and go, marks
 * tell what waits, a visitor joins, a community is founded, and a member is removed. Ada manages,
 * while ben and cem act as members or strangers and see the effects in their own pages. The tests
 * share these pages and the backend, and the last one needs the Night Owls that the test before it
 * founds. Who is a member, and how often a community exists, is read from the backend's tables.
 */
import type { Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { communities, community_members } from '../backend/modules/communities/communities.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { channelEntry } from './community.ts';
import { enterChannel, field, say } from './conversation.ts';
import { journey } from './journey.ts';

/** Nobody has agreed yet how those are let in who ask to join. */
const { ada, ben, cem, backend } = await journey({ people: ['ada', 'ben', 'cem'], agreed: false });
const owl = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
const choose = async (name: string, item: string) => {
  // The menu opens from the channel's entry in ada's list, so that list must be on her screen.
  await channelEntry(ada, name).click({ button: 'right' });
  await ada.page.getByRole('menuitem', { name: item, exact: true }).click();
};

test('a channel is created, renamed and deleted from the menus, and others see each step', async () => {
  await Promise.all([enterChannel(ada), enterChannel(ben)]);
  await ada.page.getByText(/^\d+ members$/).click({ button: 'right' });
  await ada.page.getByRole('menuitem', { name: 'Create channel' }).click();
  await ada.page.getByLabel('Channel name').fill('Late Nights');
  await ada.page.keyboard.press('Enter');
  // The typed Late Nights is listed as late-nights. Ben opens the channel so that its deletion
  // later takes away one he is reading.
  await channelEntry(ben, 'late-nights').click();

  await choose('late-nights', 'Edit channel');
  await ada.page.getByLabel('Channel name').fill('early birds');
  await ada.page.getByRole('button', { name: 'Save changes' }).click();
  await channelEntry(ben, 'early-birds').waitFor();

  await choose('early-birds', 'Delete channel');
  await ada.page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await channelEntry(ben, 'early-birds').waitFor({ state: 'detached' });
  // Whoever had it open is somewhere else now.
  for (const { page } of [ada, ben]) {
    // Exactly one entry may be marked as current: none would mean that the person was left without
    // a channel.
    await expect.poll(() => page.locator('.channel-type-text[aria-current="page"]').count()).toBe(1);
  }
});

test('a channel tells what waits in it, and a search opens what was closed', async () => {
  const { page } = ada;
  // Gives null when the entry has no description, which is how a channel looks in which nothing
  // waits.
  const waiting = (name: string) => channelEntry(ada, name).getAttribute('aria-description');
  await enterChannel(ben);
  await enterChannel(ada, 'news');
  await field(ada).fill('Half the news');
  // Leaving news lets its draft show in the list. Being in back-room also keeps ada out of
  // general, so that ben's messages there stay unread.
  await channelEntry(ada, 'back-room').click();
  await expect.poll(() => waiting('news')).toBe('Draft');
  await say(ben, 'Anybody here?');
  await expect.poll(() => waiting('general')).toBe('Unread');
  await say(ben, 'You, @ada?');
  // Two messages wait by now, but the mention takes the place of Unread and counts only itself.
  await expect.poll(() => waiting('general')).toBe('1 mention');
  await channelEntry(ada, 'general').click();
  await expect.poll(() => waiting('general')).toBeNull();

  await page.getByRole('button', { name: 'Other channels', exact: true }).click();
  await channelEntry(ada, 'news').waitFor({ state: 'detached' });
  const search = page.getByRole('searchbox', { name: 'Find a channel' });
  // Part of the name is enough to bring news back although its group is closed. Emptying the
  // search hides it again, so searching doesn't open the group for good.
  await search.fill('new');
  await channelEntry(ada, 'news').waitFor();
  await search.fill('');
  await channelEntry(ada, 'news').waitFor({ state: 'detached' });
});

test('a member finds the way out of the community, and a visitor the way in', async () => {
  const openPanel = async ({ page }: typeof ben) => {
    await page.getByRole('button', { name: 'Open community settings' }).click();
    return page.getByRole('dialog', { name: 'Small world', exact: true });
  };
  await (await openPanel(ben)).getByRole('button', { name: 'Leave community' }).click();
  // Ben only looks for the way out. Cancelling leaves him a member.
  await ben.page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();

  // The link is opened only once the navigation is there, and not while the app is still starting.
  await cem.page.locator('[data-nav-key="communities"]').waitFor();
  await cem.desktop.openUrl(`zuvan://community/${small.community}`);
  await (await openPanel(cem)).getByRole('button', { name: 'Join community' }).click();
  const joining = cem.page.getByRole('dialog', { name: 'Join Small world' });
  await joining.getByRole('button', { name: 'Join community' }).click();
  await cem.page.getByPlaceholder('Message #general').waitFor();
});

test('a community is founded in three steps, once, also when its first answer gets lost', async () => {
  const { page } = ada;
  const pressed = Promise.withResolvers<void>();
  const loseAnswer = async (route: Route) => {
    // fetch lets the backend do its work, and only afterwards is the answer thrown away. The wait
    // in between keeps this request unanswered until both clicks of the double click have been
    // made.
    await route.fetch();
    await pressed.promise;
    await route.abort();
  };
  // Only the first request is spoiled, so a repeat reaches the backend and gets its answer.
  await page.route('**/rpc/create_addressed_community_v1', loseAnswer, { times: 1 });
  await page.getByRole('button', { name: 'Create community' }).first().click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Community name').fill('Night Owls');
  await page.getByLabel('Community logo').setInputFiles({ name: 'owl.png', mimeType: 'image/png', buffer: owl });
  await page.getByText('Available').waitFor();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('radio', { name: /^Friends/ }).click();
  await page.getByRole('checkbox', { name: /^Let visitors read along/ }).click();
  await page.getByRole('checkbox', { name: /^I’ve checked/ }).click();
  // Two buttons carry this name: the first opened the dialog above, the last sends it off.
  await page.getByRole('button', { name: 'Create community' }).last().dblclick();
  pressed.resolve();
  await channelEntry(ada, 'photos').waitFor();
  const found = () => backend.db(communities).where({ owner_id: smallPeople.ada.id, name: 'Night Owls' });
  // A list with one entry also checks the number: a second Night Owls, from the second click or
  // from the repeat, would fail here. The address of the icon shows that the community has its
  // logo.
  await expect.poll(() => found().map(community => community.icon_url)).toEqual([expect.stringContaining('/icon/')]);

  await ada.restart();
  await ada.page.getByRole('button', { name: 'Open Night Owls' }).first().click();
  await channelEntry(ada, 'photos').waitFor();
});

test('a stranger who guesses the address asks to join, and one link lets the friends in at once', async () => {
  // Without the community from the test before, find has nothing to give and this test fails at
  // once.
  const owls = backend.db(communities).find({ name: 'Night Owls' })!;
  // Where nobody can answer requests, only communities from before still take them.
  backend.db(communities).update({ id: owls.id }, { discovery_join_policy: 'request' });
  // Asks the table of members itself, so the answer doesn't depend on what a page happens to show.
  const isIn = (who: 'ben' | 'cem') =>
    backend.db(community_members).has({ community_id: owls.id, user_id: smallPeople[who].id });
  await ada.page.getByRole('button', { name: 'Invite people' }).first().click();
  await ada.page.getByRole('button', { name: 'Copy link' }).click();
  const invitation = await ada.page.getByRole('region', { name: 'Invite link' }).getByRole('status').innerText();
  await ada.page.keyboard.press('Escape');

  const { page } = cem;
  await page.locator('[data-nav-key="communities"]').click();
  await page.getByRole('button', { name: 'I have an invitation' }).click();
  await page.getByLabel('Invite link or code').fill('corvela.example/night-owls');
  await page.getByRole('dialog').getByRole('button', { name: 'Join community' }).click();
  await page.getByRole('dialog', { name: 'Night Owls' }).getByRole('button', { name: 'Ask to join' }).click();
  await page.getByText('Request to join Night Owls sent.').waitFor();

  // The text that ada's page shows as the invite link is opened just as it is, so it has to be a
  // complete address.
  await ben.desktop.openUrl(invitation);
  await ben.page
    .getByRole('dialog', { name: 'Join Night Owls' })
    .getByRole('button', { name: 'Join community' })
    .click();
  await channelEntry(ben, 'photos').waitFor();
  // Ben came by the link and is a member at once. Cem only knew the address, so he has asked and
  // still waits.
  expect([isIn('ben'), isIn('cem')]).toEqual([true, false]);

  // The founder hears of both, and may think again.
  await ada.page.getByRole('button', { name: 'Notifications' }).click();
  await ada.page.getByRole('article', { name: 'Cem' }).getByText('Would like to join').waitFor();
  await ada.page.getByRole('article', { name: 'Ben' }).getByText('New in the community').click();
  const center = ada.page.getByRole('dialog', { name: 'Manage Night Owls' });
  await center.getByText('@ben').waitFor();
  await center.getByRole('button', { name: 'Moderation' }).click();
  await center.getByRole('button', { name: 'Remove: Ben' }).click();
  const removal = ada.page.getByRole('alertdialog');
  await removal.getByRole('textbox').fill('Too loud');
  await removal.getByRole('button', { name: 'Remove this member' }).click();
  const notices = ben.page.getByRole('region', { name: 'Notifications' });
  await notices.getByText('You’re no longer in Night Owls.').waitFor();
  // The community takes requests since its policy was changed above, so this is the way back that
  // ben is offered.
  await notices.getByRole('button', { name: 'Ask to join' }).click();
  await ben.page.getByRole('dialog', { name: 'Join Night Owls' }).waitFor();
});
