import type { SupabaseClient } from '@supabase/supabase-js';
import { beforeEach, expect, test } from 'vitest';
import type { Database } from '../backend/core/database.ts';
import { seed } from '../backend/core/module.ts';
import { messages } from '../backend/modules/chat/messages.ts';
import { publish } from '../backend/modules/feed/posts.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { sayElsewhere, signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** Dora has told one thing after the other, the last a moment ago. */
function tellMuch(db: Database, count: number, about: string, pause: number): void {
  for (let number = 1; number <= count; number += 1) {
    const created_at = new Date(Date.now() - (count - number + 1) * pause).toISOString();
    const place = { community_id: small.community, channel_id: small.general, author_id: smallPeople.dora.id };
    publish(db, db(messages).insert({ ...place, body: `${about} ${number}`, sequence: null, created_at }));
  }
}

const { ada, ben, backend } = await journey({
  people: ['ada', 'ben'],
  seeds: [seed(({ db }) => tellMuch(db, 170, 'Log entry', 60_000))],
});
const adaElsewhere = await signInElsewhere(backend, 'ada');

async function tell(client: SupabaseClient, text: string): Promise<string> {
  const target_message_id = await sayElsewhere(client, text);
  await client.rpc('mark_feed_post', { target_message_id });
  return target_message_id;
}
const card = ({ page }: Person, text: string) => page.locator('.mention-feed-card').filter({ hasText: text });
const press = (person: Person, text: string, name: string) =>
  card(person, text).getByRole('button', { name, exact: true }).click();

beforeEach(async () => {
  for (const { page } of [ada, ben]) await page.locator('[data-nav-key="feed"]').click();
});

test('nothing moves under the reader’s eyes: what is new waits for a press, and then stands on top', async () => {
  const { page } = ben;
  for (const count of [80, 120, 160]) {
    await page.getByRole('button', { name: 'Load more' }).click();
    await page.getByRole('radio', { name: `Feed ${count}` }).waitFor();
  }
  const read = card(ben, 'Log entry 60');
  await page.locator('main').hover();
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, -900);
      return read.isVisible();
    })
    .toBe(true);
  const placeOf = async () => Math.round((await read.boundingBox())!.y);
  const place = await placeOf();
  await tell(adaElsewhere, 'Fresh bread at the gate');
  await page.getByRole('button', { name: 'New activities (1)' }).waitFor();
  expect(await placeOf()).toBe(place);
  await page.getByRole('button', { name: 'New activities (1)' }).click();
  await expect.poll(() => page.locator('.mention-feed-card').first().innerText()).toContain('Fresh bread');
  await expect.poll(async () => (await card(ben, 'Fresh bread').boundingBox())?.y).toBeGreaterThan(0);
});

test('what Ben does with a post, Ada sees, and he finds again after a restart', async () => {
  await press(ben, 'Fresh bread', 'New: Mark as read');
  await card(ben, 'Fresh bread').hover();
  await press(ben, 'Fresh bread', 'Save');
  await press(ben, 'Fresh bread', 'React');
  await ben.page.getByRole('dialog', { name: 'React' }).getByRole('button', { name: '👍' }).first().click();
  await press(ben, 'Fresh bread', 'Comment');
  await ben.page.keyboard.type('Two, please');
  await ben.page.keyboard.press('Enter');
  await press(ben, 'Log entry 170', 'Comment');
  await ben.page.keyboard.type('Half a thou');
  await ben.page.getByRole('radio', { name: 'Following' }).click();
  await ben.page.getByText('No activity from people you follow yet').waitFor();
  await ben.page.getByRole('radio', { name: 'Feed' }).click();
  await expect.poll(() => card(ben, 'Log entry 170').getByRole('textbox').inputValue()).toBe('Half a thou');

  await card(ada, 'Fresh bread').getByText('Two, please').waitFor();
  await expect.poll(() => card(ada, 'Fresh bread').getByRole('button', { name: 'React' }).innerText()).toContain('1');
  await ben.restart();
  const post = card(ben, 'Fresh bread');
  await post.getByText('Two, please').waitFor();
  expect(await post.getByRole('button', { name: 'React' }).getAttribute('aria-pressed')).toBe('true');
  expect(await post.getByRole('button', { name: 'Remove from saved' }).isVisible()).toBe(true);
  expect(await post.getByRole('button', { name: 'Mark as read' }).count()).toBe(0);
});

test('a saved post is found under a hundred newer ones', async () => {
  tellMuch(backend.db, 100, 'Later entry', 10);
  await ben.restart();
  await card(ben, 'Later entry 100').waitFor();
  expect(await card(ben, 'Fresh bread').count()).toBe(0);
  await ben.page.getByRole('button', { name: 'Filter' }).click();
  await ben.page.getByRole('menuitemradio', { name: 'Saved' }).click();
  await card(ben, 'Fresh bread').waitFor();
  await ben.page.getByText('1 saved post', { exact: true }).waitFor();
  await ben.page.getByRole('button', { name: 'Saved', exact: true }).click();
  await ben.page.getByRole('menuitemradio', { name: 'All posts' }).click();
});

test('whoever comes back after hours finds what was told meanwhile, and no error', async () => {
  const { page } = ben;
  const look = (visibilityState: string) =>
    page.evaluate(value => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, visibilityState);
  const renewals = () => backend.countRequests('auth/v1/token');
  const before = renewals();
  await look('hidden');
  await page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 2 * 60 * 60_000;
  });
  await tell(adaElsewhere, 'The kettle is on');
  await look('visible');
  await expect.poll(renewals).toBeGreaterThan(before);
  await card(ben, 'The kettle is on').waitFor();
  expect(await page.getByRole('alert').count()).toBe(0);
});

test('a card follows its message, and goes with it; nothing stays of somebody who is blocked', async () => {
  const target_message_id = await tell(adaElsewhere, 'Sop at seven');
  await ben.restart();
  await card(ben, 'Sop at seven').waitFor();
  const edit = { target_message_id, next_body: 'Soup at seven', expected_edited_at: null };
  const { data } = await adaElsewhere.rpc('edit_message_with_version', edit);
  await card(ben, 'Soup at seven').waitFor();
  const expected_edited_at = data[0].edited_at;
  await adaElsewhere.rpc('delete_message_with_version', { target_message_id, expected_edited_at });
  await card(ben, 'Soup at seven').waitFor({ state: 'detached' });

  await card(ben, 'The kettle is on').waitFor();
  await (await signInElsewhere(backend, 'ben')).rpc('block_user', { target_user_id: smallPeople.ada.id });
  // Nobody has agreed that one device hears at once whom somebody blocks on another.
  await ben.page.reload();
  await card(ben, 'Later entry 100').waitFor();
  expect(await card(ben, 'The kettle is on').count()).toBe(0);
});

test('whoever goes from a post to its channel reads on there when they come back', async () => {
  const { page } = ben;
  await page.locator('main').hover();
  const post = card(ben, 'Later entry 75');
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 600);
      return post.isVisible();
    })
    .toBe(true);
  await post.hover();
  await press(ben, 'Later entry 75', 'Open channel');
  await page.getByPlaceholder('Message #general').waitFor();
  await page.locator('[data-nav-key="feed"]').click();
  await post.waitFor();
});
