/*
 * Tests what surrounds the pages: keyboard focus, window buttons, title bar, member list and
 * signing out. One signed-in page serves the whole file, so a test has to leave it usable for the
 * next, for instance by closing the settings with Escape. Signing out comes last, because the
 * others need the account.
 */
import { expect, test } from 'vitest';
import { enterChannel } from './enterChannel.ts';
import { journey } from './journey.ts';

const { ada, backend } = await journey({ people: ['ada'] });
const { page } = ada;
const tile = page.locator('.server-rail .server-button[title="Small world"]');
/**
 * Names the focused element by its `aria-label` or, lacking one, by its id. So a button gives
 * `Open Feed`, while the main area gives `zuvan-main-content`.
 */
const focused = () =>
  page.evaluate(() => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.id);
/**
 * Presses the keys one after another and tells where the focus is after the last.
 */
const press = async (...keys: string[]) => {
  for (const key of keys) await page.keyboard.press(key);
  return focused();
};

test('everything in the frame is within reach of the keyboard', async () => {
  await page.getByRole('button', { name: 'Open Small world' }).waitFor();
  expect(await press('Tab', 'Enter')).toBe('zuvan-main-content');
  await page.getByRole('button', { name: 'Skip to main content' }).focus();
  expect(await press('Tab')).toBe('Open Feed');
  // The arrow moves from `Open Feed` to its neighbour, and Enter has to leave the focus on the
  // button it pressed.
  expect(await press('ArrowDown', 'Enter')).toBe('Open communities');
  await tile.press('Enter');
  await expect.poll(() => tile.getAttribute('aria-current')).toBe('page');

  const settings = page.getByRole('button', { name: 'Open user settings' });
  await settings.press('Enter');
  await page.getByRole('dialog', { name: 'Settings' }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // Closing the dialog has to give the focus back to the button that opened it; otherwise keyboard
  // users would lose their place.
  await expect.poll(focused).toBe('Open user settings');
});

test('a channel that comes up late leaves the next key to the button that has the focus', async () => {
  const draft = page.getByPlaceholder('Message #general');
  await enterChannel(ada);
  await draft.fill('Half a thought');
  const arrival = Promise.withResolvers<void>();
  // Holds back the answer with the channels until `arrival` is resolved, which gives time to focus
  // another button first. Later requests pass at once, since the promise stays resolved.
  await page.route('**/rest/v1/channels?*', route => arrival.promise.then(() => route.continue()));
  await page.reload();
  await tile.press('Enter');
  await page.getByRole('button', { name: 'Open user settings' }).focus();
  arrival.resolve();
  await draft.waitFor();
  // Goes to whatever has the focus. Had the late channel drawn it into its message field, Enter
  // would act on the draft instead of opening the settings.
  await page.keyboard.press('Enter');
  await page.getByRole('dialog', { name: 'Settings' }).waitFor();
  await page.keyboard.press('Escape');
  expect(await draft.inputValue()).toBe('Half a thought');
});

test('nothing covers the buttons of the window', async () => {
  await page.getByRole('button', { name: 'Open user settings' }).click();
  await page.getByRole('dialog', { name: 'Settings' }).waitFor();
  await page.getByLabel('Minimize').click();
  await expect.poll(async () => (await ada.desktop.windows())[0]?.minimized).toBe(true);
  // The dialog is still there, so the click reached the window's button and wasn't taken as one
  // that closes the dialog.
  expect(await page.getByRole('dialog', { name: 'Settings' }).count()).toBe(1);
  // Down there it would draw one picture a second.
  await ada.desktop.clickTray();
  await page.keyboard.press('Escape');
});

test('the title bar tells of a lost connection, and of its return by silence', async () => {
  const notice = page.locator('.titlebar-connection-notice');
  const mend = await backend.trouble.outage();
  await page.getByRole('button', { name: 'Open Feed' }).click();
  // Sends the event by hand; it doesn't bring the backend back, so the notice has to appear
  // despite it.
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await notice.waitFor();
  await mend();
  await notice.getByRole('button').first().click();
  await notice.waitFor({ state: 'detached' });
});

test('in a narrow window the members lie over the page, as long as somebody looks at them', async () => {
  const members = page.locator('.communities-members');
  const toggle = page.locator('[data-opens-aside]');
  await page.setViewportSize({ width: 1000, height: 640 });
  await enterChannel(ada);
  const width = () => page.locator('.chat-main').evaluate(({ clientWidth }) => clientWidth);
  const before = await width();
  // Three ways to close: the button itself, Escape, and a click into the page. Each round opens
  // the list anew and checks that the chat kept its width, which shows that the list lies over it.
  const closings = [() => toggle.click(), () => page.keyboard.press('Escape'), () => page.locator('textarea').click()];
  for (const close of closings) {
    await toggle.click();
    await members.waitFor();
    expect(await width()).toBe(before);
    await close();
    await members.waitFor({ state: 'detached' });
  }
  await page.setViewportSize({ width: 1440, height: 900 });
  await members.waitFor();
});

test('who signs out leaves nothing behind', async () => {
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.locator('.global-app-sidebar').waitFor({ state: 'detached' });
  await ada.restart();
  // Waits until something has been drawn. On a page still empty, the count of 0 below would hold
  // without proving anything.
  await expect.poll(() => ada.page.locator('#root > *').count()).toBeGreaterThan(0);
  expect(await ada.page.getByText('Small world').count()).toBe(0);
});
