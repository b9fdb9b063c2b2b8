import { expect, test } from 'vitest';
import { communities, community_members } from '../backend/modules/communities/communities.ts';
import { foundCommunity } from '../backend/modules/communities/founding.ts';
import { community_rules } from '../backend/modules/communities/settings.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { signInByHand } from './account.ts';
import { say } from './conversation.ts';
import { signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

const { cem, backend } = await journey({ people: ['cem'] });
const community_id = small.community;
const change = (changes: object) => backend.db(communities).update({ id: community_id }, changes);
const discover = () => cem.page.locator('[data-nav-key="discover"]').click();
const button = (name: string) => cem.page.getByRole('button', { name, exact: true });
const search = () => cem.page.getByRole('searchbox', { name: 'Search communities, people and events' });

test('a community that takes requests stays closed until somebody answers', async () => {
  change({ discovery_listed: true, discovery_join_policy: 'request', category: 'study', description: 'Tiny planets' });
  await discover();
  const answer = cem.page.getByText('Request to join Small world sent.');
  await button('Ask to join: Small world').click();
  await Promise.all([answer.waitFor(), button('Ask to join').click()]);
  expect(await button('Request sent: Small world').isDisabled()).toBe(true);
  expect(backend.db(community_members).has({ community_id, user_id: smallPeople.cem.id })).toBe(false);
});

test('visitors see nothing of a private community, and of a public one what is public', async () => {
  change({ visibility: 'private' });
  await cem.restart(`zuvan://community/${community_id}`);
  await cem.page.getByText('This destination is no longer available.').first().waitFor();
  await discover();
  await cem.page.getByText('Nothing here yet').waitFor();
  expect(await cem.page.getByText('Small world').count()).toBe(0);

  change({ visibility: 'public', discovery_join_policy: 'open' });
  await cem.page.reload();
  await discover();
  await button('Small world').click();
  await cem.page.getByText('Join this community to write here.').waitFor();
  await cem.page.getByText('3 members').waitFor();
  const channels = cem.page.locator('[class*="channel-type-"]');
  await expect.poll(() => channels.evaluateAll(all => all.map(one => one.ariaLabel))).toEqual(['general', 'news']);
});

test('somebody finds a community by category and name, accepts its rules and writes the first message', async () => {
  change({ rules_enabled: true, rules_version: '2' });
  const rule = { title: 'Be gentle', body: 'Planets break.', position: 0, required: true };
  backend.db(community_rules).insert({ community_id, ...rule });
  await discover();
  await cem.page.getByRole('button', { name: /^Study/ }).click();
  await search().fill('planets');
  await button('Join: Small world').click();
  await cem.page.getByText('Planets break.').waitFor();
  await cem.page.getByRole('checkbox').click();
  await cem.page.getByRole('dialog').getByRole('button', { name: 'Join' }).click();
  await say(cem, 'Hello, planets');
  await cem.page.getByText('Hello, planets').waitFor();
});

test('whoever signs in next finds nothing of the person before, and founds nothing for them', async () => {
  const { page } = cem;
  foundCommunity(backend.db, { owner_id: smallPeople.cem.id, name: 'Cem’s attic', visibility: 'private' });
  await page.reload();
  await page.locator('[data-nav-key="communities"]').click();
  await page.locator('.community-hub').getByText('Cem’s attic').waitFor();
  await button('Create community').first().click();
  await button('Continue').click();
  await page.getByLabel('Community name').fill('Cem’s cellar');
  await page.getByText('Available').waitFor();
  await button('Next').click();
  await page.getByRole('checkbox', { name: /^I’ve checked/ }).click();
  const arrival = Promise.withResolvers<void>();
  await page.route('**/rpc/create_addressed_community_v1', async route => {
    await arrival.promise;
    await route.continue();
  });
  await button('Create community').last().click();

  const elsewhere = await signInElsewhere(backend, 'cem');
  await elsewhere.rpc('revoke_my_other_auth_sessions_v1');
  await button('Sign in').waitFor();
  await signInByHand(cem, 'ada', smallPeople.ada.password);
  await page.locator('[data-nav-key="communities"]').click();
  const answer = page.waitForResponse('**/rpc/create_addressed_community_v1');
  arrival.resolve();
  await answer;
  await page.locator('.community-hub').getByText('Small world').first().waitFor();
  expect(await page.getByText(/^Cem’s/).count()).toBe(0);
  await discover();
  expect(await search().inputValue()).toBe('');
  expect(backend.db(communities).where({ owner_id: smallPeople.ada.id })).toHaveLength(1);
});
