import { expect, test } from 'vitest';
import { communities, community_members } from '../backend/modules/communities/communities.ts';
import { community_rules } from '../backend/modules/communities/settings.ts';
import { profiles } from '../backend/modules/people/profiles.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel, say } from './conversation.ts';
import { journey } from './journey.ts';

const { ada, cem, backend } = await journey({ people: ['ada', 'cem'] });
const { page } = cem;
const origin = 'https://corvela.example';
const logo = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
const retry = page.getByRole('button', { name: 'Retry' });
const notFound = page.getByText('404', { exact: true });

test('a username leads to the person’s profile; one that nobody has says so', async () => {
  await page.locator('[data-nav-key="feed"]').waitFor();
  const { id } = smallPeople.dora;
  backend.db(profiles).update({ id }, { username: 'dora.lind' });
  await cem.desktop.openUrl(`${origin}/@dora.lind`);
  await page.getByRole('main', { name: 'Dora’s profile' }).getByText('@dora.lind').waitFor();
  await cem.desktop.openUrl(`${origin}/@nobody.here`);
  await notFound.waitFor();
});

test('without a connection an address waits for it, and leads on by itself', async () => {
  await page.context().setOffline(true);
  await cem.desktop.openUrl(`${origin}/@ben`);
  await page.getByText('You’re offline').waitFor();
  expect(await notFound.count()).toBe(0);
  await page.context().setOffline(false);
  await page.getByRole('main', { name: 'Ben’s profile' }).waitFor();
});

test('an address in a message leads into a new community, under its rules, and people leave again', async () => {
  await ada.page.getByRole('button', { name: 'Create community' }).first().click();
  await ada.page.getByRole('button', { name: 'Continue' }).click();
  await ada.page.getByLabel('Community name').fill('Night Owls');
  await ada.page.getByLabel('Community logo').setInputFiles({ name: 'owl.png', mimeType: 'image/png', buffer: logo });
  await ada.page.getByText('Available').waitFor();
  await ada.page.getByRole('button', { name: 'Next' }).click();
  await ada.page.getByRole('checkbox', { name: /^I’ve checked/ }).click();
  await ada.page.getByRole('button', { name: 'Create community' }).last().click();
  for (const place of ['.server-rail .server-button[title="Night Owls"]', '.sidebar-community[title="Night Owls"]']) {
    await ada.page.locator(`${place} img`).waitFor();
  }
  const { id: community_id } = backend.db(communities).find({ name: 'Night Owls' })!;
  const rule = { title: 'Be quiet', body: 'Owls listen.', position: 0, required: true };
  backend.db(community_rules).insert({ community_id, ...rule });
  backend.db(communities).update({ id: community_id }, { rules_enabled: true });
  await enterChannel(ada);
  await say(ada, `Not ${origin}/night-cats but ${origin}/night-owls`);

  const follow = async (name: string) => {
    await cem.desktop.openUrl(`zuvan://community/${small.community}/channel/${small.general}`);
    await page.getByRole('link', { name: `${origin}/${name}` }).click();
  };
  await follow('night-cats');
  await notFound.waitFor();
  const mend = backend.trouble.drop('rpc/resolve_public_address_v1');
  await follow('night-owls');
  await retry.waitFor();
  mend();
  await retry.click();
  await page.getByRole('dialog', { name: 'Night Owls' }).getByRole('button', { name: 'Join community' }).click();
  await page.getByText('Owls listen.').waitFor();
  await page.getByRole('checkbox', { name: 'I accept these rules.' }).click();
  await page.getByRole('button', { name: 'Join community' }).last().click();
  await page.getByPlaceholder('Message #welcome').waitFor();
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await page.getByRole('button', { name: 'Open Night Owls' }).last().click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Leave community' }).click();
  await page.getByRole('button', { name: 'Leave', exact: true }).click();
  const membership = { community_id, user_id: smallPeople.cem.id };
  await expect.poll(() => backend.db(community_members).has(membership)).toBe(false);

  // People paste an address where they are asked for an invitation, too.
  await page.locator('[data-nav-key="communities"]').click();
  await page.getByRole('button', { name: 'I have an invitation' }).click();
  const invitation = page.getByRole('dialog', { name: 'Join with an invitation' });
  await invitation.getByLabel('Invite link or code').fill('corvela.example/night-cats');
  await invitation.getByRole('button', { name: 'Join community' }).click();
  await invitation.getByText('This invitation doesn’t exist').waitFor();
  await invitation.getByLabel('Invite link or code').fill('Come to corvela.example/night-owls!');
  await invitation.getByRole('button', { name: 'Join community' }).click();
  await page.getByText('Join this community to write here.').waitFor();
});
