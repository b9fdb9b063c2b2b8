import { expect, test } from 'vitest';
import { communities } from '../backend/modules/communities/communities.ts';
import { admit } from '../backend/modules/communities/founding.ts';
import { recordSoundscape } from '../backend/world/art/soundscape.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'] });

const openPodcasts = ({ page }: Person) => page.locator('[data-nav-key="podcasts"]').first().click();
const openHome = ({ page }: Person) => page.locator('[data-nav-key="feed"]').click();
const card = ({ page }: Person) => page.locator('.feed-card').filter({ hasText: 'The long whistle' });
const place = ({ page }: Person) => page.getByRole('slider', { name: 'Place in the episode' });

test('Ada publishes an episode; Ben hears it from home and says something, and both find it after a restart', async () => {
  const { page } = ada;
  await page.getByRole('button', { name: 'Create community' }).first().click();
  await page.getByRole('radio', { name: /^Podcast community/ }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Community name').fill('Kettle talk');
  await page.getByText('Available').waitFor();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('checkbox', { name: /^I’ve checked/ }).click();
  await page.getByRole('button', { name: 'Create podcast community' }).click();

  await page.getByRole('button', { name: 'New episode' }).first().click();
  await page.getByRole('textbox', { name: 'Title' }).fill('The long whistle');
  const buffer = Buffer.from(recordSoundscape(90, [{ kind: 'hum', pitch: 440, strength: 0.2 }]));
  const recording = { name: 'whistle.wav', mimeType: 'audio/wav', buffer };
  await page.getByLabel('Choose a recording').setInputFiles(recording);
  await page.getByRole('button', { name: 'Replace recording' }).waitFor();

  const { id } = backend.db(communities).find({ name: 'Kettle talk' })!;
  admit(backend.db, id, smallPeople.ben.id);
  await openPodcasts(ben);
  await ben.page.getByText('No published episodes').waitFor();
  await openHome(ben);
  await page.getByRole('button', { name: 'Publish', exact: true }).click();
  await card(ben).getByRole('button', { name: 'Play', exact: true }).click();
  await place(ben).fill('60');
  await card(ben).getByRole('button', { name: 'Comment', exact: true }).click();
  await ben.page.getByRole('textbox', { name: 'Add a comment' }).fill('@ada Mine is lower');
  await ben.page.getByRole('button', { name: 'Post comment' }).click();
  await page.getByText('Mine is lower').waitFor();
  await openHome(ada);
  await card(ada).getByText('Mentioned you in a comment').waitFor();

  await Promise.all([ada.restart(), ben.restart()]);
  await openHome(ben);
  await card(ben).waitFor();
  expect(await card(ben).getByRole('button', { name: 'Mark as read' }).count()).toBe(0);
  await openPodcasts(ada);
  await ada.page.getByText('Mine is lower').waitFor();
  await openPodcasts(ben);
  await ben.page.getByRole('button', { name: 'Play', exact: true }).first().click();
  await expect.poll(async () => Number(await place(ben).inputValue())).toBeGreaterThan(55);
});
