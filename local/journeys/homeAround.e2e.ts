import sharp from 'sharp';
import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { messages } from '../backend/modules/chat/messages.ts';
import { channels } from '../backend/modules/communities/communities.ts';
import { admit, foundCommunity } from '../backend/modules/communities/founding.ts';
import { publish } from '../backend/modules/feed/posts.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { enterChannel, messageOf, say } from './conversation.ts';
import { signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** A channel and an old message that no page has loaded, and three public places besides; Dora is in ten. */
const lively = seed(({ db }) => {
  const { ada, dora } = smallPeople;
  const { id: channel_id } = db(channels).insert({ community_id: small.community, name: 'Café', position: 4 });
  const place = { community_id: small.community, author_id: ada.id };
  const created_at = '2024-03-01T10:00:00.000Z';
  db(messages).insert({ ...place, channel_id, created_at, body: 'Das CAFÉ am Hafen hat wieder offen' });
  publish(db, db(messages).insert({ ...place, channel_id: small.general, body: 'Tide table' }));
  for (let number = 0; number < 9; number += 1) {
    const isListed = { discovery_listed: number < 3, owner_id: ada.id };
    const { id } = foundCommunity(db, { ...isListed, name: `Place ${number}`, slug: `place-${number}` });
    db(channels).insert({ community_id: id, name: 'general', position: 0 });
    admit(db, id, dora.id);
  }
});

const { ada, ben, cem, dora, backend } = await journey({ people: ['ada', 'ben', 'cem', 'dora'], seeds: [lively] });

const goHome = ({ page }: Person) => page.getByRole('button', { name: 'Home', exact: true }).click();
const post = ({ page }: Person, text: string) => page.locator('.mention-feed-card').filter({ hasText: text });
const button = ({ page }: Person, name: string | RegExp) => page.getByRole('button', { name });

async function drawPicture(background: string) {
  const picture = sharp({ create: { width: 400, height: 300, channels: 3, background } }).png();
  return { name: `${background}.png`, mimeType: 'image/png', buffer: await picture.toBuffer() };
}

/** Whoever reads already is asked first; whose connection has just come back finds it there. */
async function findPost(person: Person, text: string) {
  const press = () => button(person, /^New activities/).evaluateAll(([one]) => one && (one as HTMLElement).click());
  await expect.poll(() => press().then(() => post(person, text).isVisible())).toBe(true);
}

const composer = ({ page }: Person) => page.getByRole('dialog', { name: 'Create a post' });
const send = (person: Person) => composer(person).getByRole('button', { name: 'Send', exact: true }).click();

test('a post whose connection breaks stands once in its channel and in the feeds of members', async () => {
  const dialog = composer(ada);
  await button(ada, 'Create a post').click();
  await dialog.getByRole('combobox', { name: 'Community' }).click();
  await ada.page.getByRole('option', { name: 'Small world' }).click();
  await dialog.getByRole('combobox', { name: 'Channel' }).click();
  await ada.page.getByRole('option', { name: 'general' }).click();
  await dialog.locator('input[type="file"]').setInputFiles([await drawPicture('teal'), await drawPicture('orange')]);
  await dialog.getByRole('textbox').fill('The boats are back');
  const mend = await backend.trouble.outage();
  await send(ada);
  await dialog.waitFor({ state: 'detached' });
  await mend();

  await findPost(ben, 'The boats are back');
  await ben.restart();
  await expect.poll(() => post(ben, 'The boats are back').locator('.feed-card-body img').count()).toBe(2);
  expect(await post(ben, 'The boats are back').count()).toBe(1);
  await enterChannel(ada);
  expect(await messageOf(ada, 'The boats are back').count()).toBe(1);
  expect(await post(cem, 'The boats are back').count()).toBe(0);
});

test('what is posted without a connection goes out by itself, also after a restart', async () => {
  await goHome(ada);
  await button(ada, 'Create a post').click();
  await composer(ada).getByRole('textbox').fill('Fog on the water');
  const mend = await backend.trouble.outage();
  await Promise.all([ada.page.getByText('Your post goes out as soon as you’re online.').waitFor(), send(ada)]);
  await ada.restart();
  await mend();
  await findPost(ben, 'Fog on the water');
  await post(ada, 'Fog on the water').waitFor();
});

test('“cafe” finds the Café and what was said there long ago, as long as one may see it', async () => {
  const search = async () => {
    await ben.page.keyboard.press('Control+k');
    await ben.page.getByRole('combobox', { name: /^Search/ }).fill('cafe');
  };
  const found = (name: RegExp) => ben.page.getByRole('option', { name });
  await goHome(ben);
  await search();
  await found(/Hafen/).waitFor();
  expect([await found(/^Café/).count(), await found(/Hafen/).count()]).toEqual([1, 1]);
  await found(/Hafen/).click();
  await ben.page.locator('.message-search-highlight', { hasText: 'Hafen' }).waitFor();

  await goHome(ben);
  backend.db(channels).update({ name: 'Café' }, { is_private: true, public_read_enabled: false });
  await search();
  await ben.page.getByText('No matching results').waitFor();
  await ben.page.keyboard.press('Escape');
});

test('somebody new sees the first steps until they belong somewhere; whoever is at home in ten places never does', async () => {
  const steps = () => cem.page.locator('[data-feed-onboarding]');
  const done = (count: number) => expect.poll(() => steps().locator('[data-done="true"]').count()).toBe(count);
  await steps().waitFor();
  await done(0);
  await steps()
    .locator('input[type="file"]')
    .first()
    .setInputFiles(await drawPicture('purple'));
  await cem.page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await done(1);
  await cem.restart();
  await done(1);
  const elsewhere = await signInElsewhere(backend, 'cem');
  const { data } = await elsewhere.from('communities').select('id').eq('name', 'Place 0').single();
  await elsewhere.rpc('join_public_community', { target_community_id: data!.id });
  await steps().waitFor({ state: 'detached' });
  await cem.page.getByRole('button', { name: 'Create a post' }).click();
  await composer(cem).getByRole('textbox').fill('Hello from the newest');
  await send(cem);
  await post(cem, 'Hello from the newest').waitFor();

  await dora.page.addInitScript(() => {
    new MutationObserver(() => {
      if (document.querySelector('[data-feed-onboarding]')) document.documentElement.dataset.sawSteps = 'true';
    }).observe(document, { childList: true, subtree: true });
  });
  await dora.page.reload();
  await post(dora, '').or(dora.page.getByText('No activity yet')).first().waitFor();
  expect(await dora.page.locator('html').getAttribute('data-saw-steps')).toBeNull();
});

test('by keys alone a post is passed on by a link that leads to it', async () => {
  await goHome(ben);
  const { page } = ben;
  const card = post(ben, 'Tide table');
  await card.waitFor();
  const press = async (key: string, isThere: () => Promise<boolean>) => {
    for (let times = 0; times < 30 && !(await isThere()); times += 1) await page.keyboard.press(key);
    expect(await isThere()).toBe(true);
  };
  await button(ben, 'Filter').focus();
  await press('Tab', () => page.evaluate(() => document.activeElement!.closest('.mention-feed-card') !== null));
  await press('ArrowDown', () => card.evaluate(one => one.contains(document.activeElement)));
  const share = card.getByRole('button', { name: 'Share' });
  await press('Tab', () => share.evaluate(one => one === document.activeElement));
  await page.keyboard.press('Enter');
  const menu = page.getByRole('menu', { name: 'Share post' });
  await menu.waitFor();
  await page.keyboard.press('End');
  await Promise.all([menu.getByText('Done').waitFor(), page.keyboard.press('Enter')]);
  await menu.waitFor({ state: 'detached' });
  expect(await share.evaluate(one => one === document.activeElement)).toBe(true);
  const copied = await page.evaluate(() => window.zuvanDesktop!.clipboard!.readText());
  await enterChannel(ben);
  await say(ben, (copied as { text: string }).text);
  await ben.page.locator('[data-message-id]').last().locator('a.chat-card').click();
  await ben.page.locator('.message-search-highlight', { hasText: 'Tide table' }).waitFor();
});

test('a summary that is put away stays away, also after a restart', async () => {
  await goHome(ada);
  await button(ada, 'Hide summary').click();
  await button(ada, 'Show summary').waitFor();
  // Whoever uses the keys can take it back at once.
  expect(await button(ada, 'Show summary').evaluate(one => one === document.activeElement)).toBe(true);
  await ada.restart();
  await button(ada, 'Show summary').waitFor();
});
