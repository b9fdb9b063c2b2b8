import { test } from 'vitest';
import { communities } from '../backend/modules/communities/communities.ts';
import { small } from '../backend/world/smallWorld.ts';
import { channelEntry } from './community.ts';
import { journey } from './journey.ts';

const { ada, cem, backend } = await journey({ people: ['ada', 'cem'] });
const stored = () => backend.db(communities).get(small.community)!;

test('somebody asks to join; the owner hears of it elsewhere, reads why, and lets them in', async () => {
  backend.db(communities).update({ id: stored().id }, { discovery_listed: true, discovery_join_policy: 'request' });
  await ada.page.locator('[data-nav-key="friends"]').click();
  await cem.page.locator('[data-nav-key="discover"]').click();
  await cem.page.getByRole('button', { name: 'Ask to join: Small world' }).click();
  const question = cem.page.getByRole('dialog');
  await question.getByLabel('A few words about you').fill('I mend clocks.');
  await question.getByRole('button', { name: 'Ask to join' }).click();
  await question.waitFor({ state: 'detached' });
  await cem.restart();
  await cem.page.locator('[data-nav-key="discover"]').click();
  await cem.page.getByRole('button', { name: 'Request sent: Small world' }).waitFor();

  await ada.page.getByRole('button', { name: 'Notifications' }).click();
  await ada.page.getByRole('article', { name: 'Cem' }).getByText('Would like to join').click();
  const center = ada.page.getByRole('dialog', { name: 'Manage Small world' });
  await center.getByText('I mend clocks.').waitFor();
  await center.getByRole('button', { name: 'Let in' }).click();
  await center.getByText('I mend clocks.').waitFor({ state: 'detached' });
  await center.getByText('@cem').waitFor();

  await cem.page.getByRole('button', { name: 'Notifications' }).click();
  await cem.page.getByRole('article', { name: 'Small world' }).getByText('You’re in.').click();
  await channelEntry(cem, 'general').waitFor();
});
