/*
 * Walks one person through the first setup on a new computer, in German and then in English,
 * through a crash, a registration and restarts, and at last through the setup again. The tests are
 * one chain: the theme, microphone, first page and privacy chosen early are looked up later in the
 * settings or in the backend. What she chooses is pressed on the page, while the backend is
 * touched directly to prepare a shared community and to read what was stored.
 */
import { expect, test } from 'vitest';
import { users } from '../backend/core/accountTables.ts';
import { community_members } from '../backend/modules/communities/communities.ts';
import { profile_privacy } from '../backend/modules/people/privacyTable.ts';
import { profiles } from '../backend/modules/people/profiles.ts';
import { small } from '../backend/world/smallWorld.ts';
import { openSettings } from './account.ts';
import { journey } from './journey.ts';
import { openMail, register } from './register.ts';

const { ada: lena, backend } = await journey({ people: ['ada'], signedIn: false, newComputers: true });

/**
 * These helpers read `lena.page` at each call and so follow her to whichever page she has after a
 * crash or restart. A `page` taken out of `lena` beforehand would still be the earlier one, which
 * is why tests take it anew.
 */
const button = (name: string) => lena.page.getByRole('button', { name, exact: true });
const choice = (name: string | RegExp) => lena.page.getByRole('radio', { name });
const title = (name: string) => lena.page.getByRole('heading', { name, level: 1 });
const media = (name: string) => lena.page.getByRole('region', { name, exact: true });

test('a German computer is greeted in German, and stays so', async () => {
  const { page } = lena;
  const devTools = await page.context().newCDPSession(page);
  const userAgent = await page.evaluate(() => navigator.userAgent);
  // The command demands a user agent, so the present one is handed back unchanged and just the
  // language differs. The reload lets the page start under that language.
  await devTools.send('Emulation.setUserAgentOverride', { userAgent, acceptLanguage: 'de-DE' });
  await page.reload();
  await title('Schön, dass du da bist').waitFor();
  await page.getByText('Schritt 1 von 5', { exact: true }).waitFor();
  await page.keyboard.press('Enter');

  // This choice lengthens the road: the first step counted 5 in total, the next one counts 8.
  await page.getByRole('checkbox', { name: /^Arbeit/ }).check();
  await page.getByText('Schritt 2 von 8', { exact: true }).waitFor();
  await button('Weiter').click();
  await choice(/^Dunkel/).click();
  await expect.poll(() => page.evaluate(() => document.documentElement.dataset.theme)).toBe('dark');
  await button('Weiter').click();
});

test('she is heard, sees herself and her screen, and nothing of it goes on when the step is left', async () => {
  const { page } = lena;
  // Wraps `getUserMedia` in the page to remember each track it hands out from here on. The
  // original is bound to `mediaDevices`, since it fails when called without its object. Ended
  // tracks stay in the list, but `countLive` leaves them out by their `readyState`.
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    const tracks: MediaStreamTrack[] = [];
    mediaDevices.getUserMedia = async constraints => {
      const stream = await open(constraints);
      tracks.push(...stream.getTracks());
      return stream;
    };
    Object.assign(globalThis, { countLive: () => tracks.filter(({ readyState }) => readyState === 'live').length });
  });
  // Passed as a string because `countLive` exists just on the page's global object, where the
  // test's types don't know it. A reload would remove both it and the wrapper.
  const countLive = () => page.evaluate('countLive()');
  await page.getByRole('combobox', { name: 'Mikrofon' }).click();
  await page.getByRole('option', { name: 'Fake Audio Input 2' }).click();
  await button('Mikrofon testen').click();
  await media('Mikrofon').getByText('Wir hören dich').waitFor();
  await button('Kamera einschalten').click();
  await media('Kamera').getByText('Kamera an', { exact: true }).waitFor();
  await button('Bildschirmfreigabe testen').click();
  // The same source is pressed twice on purpose: the test has to work again after it has worked
  // once. A track from `getUserMedia` left running by the first round would raise the sum of three
  // below.
  for (const source of [0, 0]) {
    await media('Bildschirmfreigabe').locator('fieldset button').nth(source).click();
    await media('Bildschirmfreigabe').getByText('Es klappt').waitFor();
  }
  expect(await countLive()).toBe(3);
  await button('Weiter').click();
  // The next step has to be on the screen before counting, because `countLive` looks once and
  // doesn't wait for tracks to end.
  await title('Corvela auf deinem Computer').waitFor();
  expect(await countLive()).toBe(0);
  // Back to the step at which the crash of the next test is to find her.
  await button('Zurück').click();
});

test('the computer dies, and she goes on where she was', async () => {
  const { page } = lena;
  await title('Hören dich alle?').waitFor();
  // What pages store is on the disk a second or two later.
  await page.waitForTimeout(2_500);
  await lena.crash();
  await button('Normal weitermachen').click();
  await title('Hören dich alle?').waitFor();
  // Skipping is remembered: the summary at the end lists sound and camera as skipped, although
  // they were tried before the crash.
  await button('Erst mal überspringen').click();
  await choice(/^Nachrichten/).click();
  await button('Weiter').click();
  await choice(/^Konzentriert/).click();
  await button('Weiter').click();
  await title('Dieser Computer ist bereit').waitFor();
  await lena.page.getByRole('listitem').filter({ hasText: 'Ton und Kamera' }).getByText('Übersprungen').waitFor();
});

test('she changes to English, makes an account and stands where she wanted to begin', async () => {
  const { page } = lena;
  await page.getByRole('combobox', { name: 'Sprache' }).click();
  await page.getByRole('option', { name: 'English' }).click();
  await title('This computer is ready').waitFor();
  await button('Create account').click();
  await button('Already have an account? Sign in').click();
  const email = 'lena@example.com';
  await register(lena, { fullName: 'Lena Fischer', username: 'lena.f', email, password: 'first evening' });
  await page.getByRole('heading', { name: 'Check your email' }).waitFor();
  // People are suggested only to those who share a community with somebody.
  const user_id = backend.db(users).find({ email })!.id;
  // Has to be in place before the mail is opened, because the setup that follows suggests people.
  backend.db(community_members).insert({ community_id: small.community, user_id });
  await openMail(lena, backend, email, 'Confirm your email address');
  // How it looks was asked before.
  for (const step of [2, 3]) {
    await page.getByText(`Step ${step} of 6`).waitFor();
    await button('Next').click();
  }
  await page.getByRole('searchbox', { name: 'Search people' }).fill('ben');
  // Waits until the list has been narrowed to the search. While Ada's entry was still there, the
  // pattern for Follow could match more than one button, and a click on several matches fails.
  await page.getByText(/^@ada\b/).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: /^Follow ·/ }).click();
  await button('Next').click();
  const writers = page.getByRole('radiogroup', { name: 'Who can write to you?' });
  await writers.getByRole('radio', { name: 'Nobody' }).click();
  // The click returns before the backend has stored anything, hence the polling. `Nobody` on the
  // page is `no_one` in the table.
  await expect.poll(() => backend.db(profile_privacy).find({ user_id })?.direct_messages).toBe('no_one');
  await button('Next').click();
  await button('Start using Corvela').click();
  await page.getByRole('heading', { name: 'Messages', exact: true }).first().waitFor();
});

test('the settings say what she has chosen, also after a restart, and the setup never comes back', async () => {
  await lena.restart();
  const { page } = lena;
  // Matches a radio only while it is checked, so waiting for it is already the assertion.
  const chosen = (name: string | RegExp) => page.getByRole('radio', { name, checked: true });
  const select = (name: string) => page.getByRole('combobox', { name, exact: true });
  await openSettings(lena, 'Appearance');
  // Chosen as `Dunkel` before there was an account, and expected under its English name after the
  // change of language and the restart.
  await chosen(/^Dark/).waitFor();
  await page.locator('[data-settings-section="Windows & Startup"]').click();
  await expect.poll(() => select('First page').textContent()).toContain('Messages');
  await page.locator('[data-settings-section="Voice & Video"]').click();
  await expect.poll(() => select('Microphone').textContent()).toContain('Fake Audio Input 2');
  await page.locator('[data-settings-section="Notifications"]').click();
  await page.getByRole('switch', { name: /^Friend requests/, checked: false }).waitFor();
  await page
    .getByRole('switch', { name: /^Mentions/, checked: true })
    .first()
    .waitFor();
});

test('whoever wants to go through it again meets it still signed in, and it sets up her account too', async () => {
  await lena.page.locator('[data-settings-section="Advanced"]').click();
  await button('Go through again').click();
  // The confirming button is taken by its place, as the last one in the dialog; another button
  // behind it would change what this presses.
  await lena.page.getByRole('alertdialog').getByRole('button').last().click();
  await lena.page.getByText('The first setup begins again at the next start.').waitFor();
  // Her work stays open until the next start.
  await lena.restart();
  await title('Good to have you here').waitFor();
  await lena.page.getByRole('checkbox', { name: 'Show me every setting' }).check();
  // Each press has to lead to the next number, so a step left out or shown twice fails here. Step
  // 7 is the one that asks who can write to her.
  for (const step of [2, 3, 4, 5, 6, 7]) {
    await button('Continue').click();
    await lena.page.getByText(`Step ${step} of 8`, { exact: true }).waitFor();
  }
  const writers = lena.page.getByRole('radiogroup', { name: 'Who can write to you?' });
  await writers.getByRole('radio', { name: 'Friends' }).click();
  const [owner] = backend.db(profiles).where({ username: 'lena.f' });
  // The row held `no_one` from the first time, so `friends` shows that the repeated setup writes
  // to the account again.
  await expect.poll(() => backend.db(profile_privacy).find({ user_id: owner!.id })?.direct_messages).toBe('friends');
  await button('Continue').click();
  await lena.page.getByText('Direct messages: Friends').waitFor();
  await button('Create a community').click();
  await button('Continue').click();
  await lena.page.getByLabel('Community name').waitFor();
});
