import { expect, test } from 'vitest';
import { user_settings } from '../backend/modules/core/settings.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { leaveDrafts, signInByHand, signOut } from './account.ts';
import { enterChannel } from './conversation.ts';
import { journey } from './journey.ts';
import { signIn } from './signIn.ts';

const { ada, backend } = await journey({ people: ['ada'], signedIn: false });
const { page } = ada;

type Settings = Record<string, unknown>;

const toggleTheme = () => page.locator('.ui-theme-toggle').click();
const theme = () => page.evaluate(() => document.documentElement.dataset.theme);
const readSettings = () => page.evaluate(() => JSON.parse(localStorage.getItem('zuvan-settings') ?? '{}'));

/** What the person has chosen on another device. */
function choose(name: 'ada' | 'ben', notification_settings: Settings, translation_settings: Settings) {
  const appearance = { theme_mode: 'light', preferred_locale: 'en', preferred_locale_mode: 'manual' };
  const user_id = smallPeople[name].id;
  const row = { user_id, schema_version: 15, ...appearance, notification_settings, translation_settings };
  backend.db(user_settings).insert(row);
}

test('a change made before the account’s settings are here leaves the others as they were', async () => {
  choose('ada', { reactions: false }, { enabled: true, targetLanguage: 'de' });
  const arrival = Promise.withResolvers<void>();
  await page.route('**/rest/v1/user_settings*', async route => {
    await arrival.promise;
    await route.continue();
  });
  await signIn(page, backend, smallPeople.ada);
  await toggleTheme();
  arrival.resolve();
  const row = () => backend.db(user_settings).get(smallPeople.ada.id);
  await expect.poll(() => row()?.theme_mode).toBe('dark');
  expect(row()).toMatchObject({ notification_settings: { reactions: false }, translation_settings: { enabled: true } });
});

test('two accounts on one device have settings of their own, and share its theme', async () => {
  choose('ben', { replies: false }, { enabled: true, targetLanguage: 'fr' });
  // Before the page's own scripts: while it runs it may still write down what it has sent.
  await page.addInitScript(key => {
    const settings = JSON.parse(localStorage.getItem(key)!);
    localStorage.setItem(key, JSON.stringify({ ...settings, firstLaunchSetupCompleted: true }));
  }, 'zuvan-settings');
  await page.reload();
  const expected = {
    ada: { notificationSettings: { reactions: false, replies: true }, translationSettings: { targetLanguage: 'de' } },
    ben: { notificationSettings: { reactions: true, replies: false }, translationSettings: { targetLanguage: 'fr' } },
  };
  for (const name of ['ben', 'ada', 'ben'] as const) {
    await signOut(ada);
    await signInByHand(ada, name, smallPeople[name].password);
    await expect.poll(readSettings).toMatchObject(expected[name]);
    expect(await theme()).toBe('dark');
  }
});

test('whoever leaves hears that what they have not sent goes too, and nobody finds it afterwards', async () => {
  const field = page.getByPlaceholder('Message #general');
  const read = () => page.evaluate(() => JSON.stringify(localStorage));
  await enterChannel(ada);
  await field.fill('Half a thought');
  await expect.poll(read).toContain('Half a thought');
  await signOut(ada);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  expect(await field.inputValue()).toBe('Half a thought');
  await signOut(ada);
  await leaveDrafts(ada);
  await page.getByLabel('Email or username').waitFor();
  expect(await read()).not.toContain('Half a thought');
});
