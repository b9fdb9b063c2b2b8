import sharp from 'sharp';
import { expect, test } from 'vitest';
import { stored_files } from '../backend/core/files/fileStore.ts';
import { communities } from '../backend/modules/communities/communities.ts';
import { community_rules } from '../backend/modules/communities/settings.ts';
import { small } from '../backend/world/smallWorld.ts';
import { channelEntry, manage } from './community.ts';
import { enterChannel, say } from './conversation.ts';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general' });
const row = (name: string) => ada.page.getByRole('listitem', { name, exact: true });
const close = () => ada.page.getByRole('button', { name: 'Close', exact: true }).click();

test('an owner goes through the management by mouse and by keyboard', async () => {
  const { page } = ada;
  const center = page.getByRole('dialog', { name: 'Manage Small world' });
  const places = center.getByRole('navigation').getByRole('button');
  const section = center.locator('[data-admin-section]');
  await page.getByRole('button', { name: 'Open community settings' }).click();
  await center.getByText('Set up roles').waitFor();
  await places.filter({ hasText: 'Invitations' }).click();
  await center.locator('[data-admin-section="invites"]').waitFor();

  await page.keyboard.press('Home');
  const names = await places.allTextContents();
  for (const name of names.slice(0, -2)) {
    await page.keyboard.press('Enter');
    await center.getByRole('region', { name, exact: true }).waitFor();
    await expect.poll(() => section.innerText()).not.toBe('');
    await page.keyboard.press('ArrowDown');
  }
  await page.keyboard.press('Enter');
  await page.getByText('This community has no rules of its own yet.').waitFor();
  await page.keyboard.press('Escape');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await page.getByText('Our community pledge').waitFor();
  await page.keyboard.press('Escape');
  await section.waitFor();
  await page.keyboard.press('Escape');
  await center.waitFor({ state: 'detached' });
  await page.locator('[aria-label="Open community settings"]:focus').waitFor();
});

test('others see each step while channels are created, renamed, moved and deleted', async () => {
  const { page } = ada;
  await manage(ada, 'Channels');
  await page.getByLabel('New category').fill('Lounge');
  await page.keyboard.press('Enter');
  for (const name of ['Early birds', 'Late nights']) {
    await page.getByRole('button', { name: 'Add a channel to Lounge' }).click();
    await page.getByLabel('Channel name').fill(name);
    await page.keyboard.press('Enter');
    await page.getByLabel('Channel name').waitFor({ state: 'detached' });
  }
  await channelEntry(ben, 'late-nights').click();

  await row('late-nights').getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Channel name').fill('night owls');
  await page.getByRole('button', { name: 'Save changes' }).click();
  await channelEntry(ben, 'night-owls').waitFor();

  await row('night-owls').getByRole('button', { name: 'Move night-owls up' }).click();
  const places = () => ben.page.locator('.channel-type-text').allInnerTexts();
  await expect.poll(places).toEqual(['night-owls', 'early-birds', 'general']);

  await row('night-owls').getByRole('button', { name: 'Delete channel' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await channelEntry(ben, 'night-owls').waitFor({ state: 'detached' });
  // Whoever had it open is somewhere else now.
  await expect.poll(() => ben.page.locator('.channel-type-text[aria-current="page"]').count()).toBe(1);
  await close();
});

test('a role sees and writes in a channel what the owner lets it', async () => {
  const { page } = ada;
  const choose = async (field: string, option: string) => {
    await page.getByLabel(field, { exact: true }).click();
    await page.getByRole('option', { name: option, exact: true }).click();
  };
  const set = async (permission: string, effect: string) => {
    await choose('Permission', permission);
    await choose('Setting', effect);
    await page.getByRole('button', { name: 'Save setting' }).click();
  };
  await manage(ada, 'Channels');
  await row('back-room').getByRole('button', { name: 'Access' }).click();
  await choose('Role', 'Member');
  await set('See channels', 'Allow');
  await channelEntry(ben, 'back-room').click();
  await set('Send messages', 'Don’t allow');
  await page.getByText('Channel access saved.').waitFor();
  await ben.page.getByText('You can read here, but not write.').waitFor();
  await set('See channels', 'Don’t allow');
  await channelEntry(ben, 'back-room').waitFor({ state: 'detached' });
  await close();
});

test('a private community gets a new face and stays private, or nothing changes at all', async () => {
  const { page } = ada;
  const stored = () => backend.db(communities).need(small.community);
  const picture = (bytes: number) => ({ name: 'face.png', mimeType: 'image/png', buffer: Buffer.alloc(bytes) });
  const discover = () => ben.page.locator('[data-nav-key="discover"]').click();
  const found = ben.page.getByRole('main').getByText('Smaller world');
  const save = () => page.getByRole('button', { name: 'Save changes' }).click();
  const rules = () => backend.db(community_rules).where({ community_id: small.community });
  const rule = { title: 'Be gentle', body: 'Planets break.', position: 0, required: true };
  backend.db(community_rules).insert({ community_id: small.community, ...rule });
  backend.db(communities).update({ id: small.community }, { visibility: 'private', rules_enabled: true });
  const published = rules();
  // Nothing is stored over rules that nobody could read.
  const letRead = backend.trouble.refuse('GET /rest/v1/community_rules', 500);
  await page.reload();
  await enterChannel(ada);
  await manage(ada, 'Settings');
  const form = ada.page.locator('.communities-settings');
  await form.getByText('Choose banner').waitFor();
  // Nothing lies beside the page, where nobody reaches it.
  expect(await form.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);

  await page.getByLabel('Icon', { exact: true }).setInputFiles(picture(2_097_153));
  await page.getByText('Icons must be 2 MB or smaller.').waitFor();
  await page.getByLabel('Icon', { exact: true }).setInputFiles(picture(100));
  await page.getByLabel('Community name').fill('Smaller world');
  await enterChannel(ben);
  await say(ben, 'Does anybody change anything?');
  await ada.page.getByText('Does anybody change anything?').waitFor({ state: 'attached' });
  expect(await page.getByLabel('Community name').inputValue()).toBe('Smaller world');
  const before = stored();
  const mend = backend.trouble.refuse('rpc/update_community_settings', 400);
  await save();
  await page.locator('.ui-save-bar').getByText('Something went wrong. Try again.').waitFor();
  expect([stored(), backend.db(stored_files).size]).toEqual([before, 0]);

  letRead();
  mend();
  const background = '#2080c0';
  const wide = sharp({ create: { width: 900, height: 900, channels: 3, background } }).png();
  const banner = { name: 'hills.png', mimeType: 'image/png', buffer: await wide.toBuffer() };
  await page.getByLabel('Banner', { exact: true }).setInputFiles(banner);
  const cut = page.getByRole('dialog', { name: 'Banner' });
  await cut.getByRole('button', { name: 'Save' }).click();
  await cut.waitFor({ state: 'detached' });
  await save();
  await page.getByText('Settings saved.').waitFor();
  const shown = await sharp(await (await fetch(stored().banner_url!)).arrayBuffer()).metadata();
  expect([shown.width, shown.height]).toEqual([1600, 500]);
  expect(stored()).toMatchObject({ name: 'Smaller world', visibility: 'private' });
  expect(stored().icon_url).toContain('/community-branding/');
  const words = (all: typeof published) => all.map(({ title, body }) => [title, body]);
  expect(words(rules())).toEqual(words(published));

  await page.getByRole('radio', { name: /^Public/ }).click();
  await page.getByRole('checkbox', { name: /^Show in Discover/ }).click();
  await save();
  await page.getByText('Your community now shows in Discover.').waitFor();
  await discover();
  await found.waitFor();
  await page.getByRole('checkbox', { name: /^Show in Discover/, checked: true }).click();
  await save();
  await page.getByText('Your community no longer shows in Discover.').waitFor();
  await ben.page.reload();
  await discover();
  await ben.page.getByText('Nothing here yet').waitFor();
  expect(await found.count()).toBe(0);
});
