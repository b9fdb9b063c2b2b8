import { expect, test } from 'vitest';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { leaveDrafts, signOut } from './account.ts';
import { manage } from './community.ts';
import { enterChannel, field } from './conversation.ts';
import { sayElsewhere, signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

const { ada, backend } = await journey({ people: ['ada'] });
const tile = () => ada.page.locator('.server-rail .server-button[title="Small world"]');
const isOpen = async () => (await tile().getAttribute('aria-current')) === 'page';
const palette = () => ada.page.getByRole('dialog', { name: 'Search and command palette' });
const settings = () => ada.page.getByRole('dialog', { name: 'Settings' });
const focused = () =>
  ada.page.evaluate(() => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.id);

test('everything in the frame is within reach of the keyboard', async () => {
  const { page } = ada;
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
    return focused();
  };
  await page.getByRole('button', { name: 'Open Small world' }).waitFor();
  expect(await press('Tab', 'Enter')).toBe('zuvan-main-content');
  await page.getByRole('button', { name: 'Skip to main content' }).focus();
  expect(await press('Tab')).toBe('Home');
  expect(await press('ArrowDown', 'ArrowDown', 'Enter')).toBe('Open communities');
  await tile().press('Enter');
  await expect.poll(isOpen).toBe(true);

  await page.getByRole('button', { name: 'Open user settings' }).press('Enter');
  await settings().waitFor();
  await page.keyboard.press('Escape');
  await settings().waitFor({ state: 'detached' });
  await expect.poll(focused).toBe('Open user settings');
});

test('a channel that comes up late leaves the next key to the button that has the focus', async () => {
  const { page } = ada;
  await enterChannel(ada);
  await field(ada).fill('Half a thought');
  const arrival = Promise.withResolvers<void>();
  await page.route('**/rest/v1/channels?*', route => arrival.promise.then(() => route.continue()));
  await page.reload();
  await tile().press('Enter');
  await page.getByRole('button', { name: 'Open user settings' }).focus();
  arrival.resolve();
  await field(ada).waitFor();
  await page.keyboard.press('Enter');
  await settings().waitFor();
  await page.keyboard.press('Escape');
  expect(await field(ada).inputValue()).toBe('Half a thought');
});

test('nothing covers the buttons of the window', async () => {
  await ada.page.getByRole('button', { name: 'Open user settings' }).click();
  await settings().waitFor();
  await ada.page.getByLabel('Minimize').click();
  await expect.poll(async () => (await ada.desktop.windows())[0]?.minimized).toBe(true);
  expect(await settings().count()).toBe(1);
  // Down there it would draw one picture a second.
  await ada.desktop.clickTray();
  await ada.page.keyboard.press('Escape');
});

test('the title bar tells of a lost connection, and of its return by silence', async () => {
  const notice = ada.page.locator('.titlebar-connection-notice');
  const mend = await backend.trouble.outage();
  await ada.page.getByRole('button', { name: 'Home', exact: true }).click();
  await ada.page.evaluate(() => dispatchEvent(new Event('online')));
  await notice.waitFor();
  await mend();
  // It may have gone by itself before anybody can press.
  await notice.getByRole('button').evaluateAll(([first]) => first instanceof HTMLElement && first.click());
  await notice.waitFor({ state: 'detached' });
});

test('in a narrow window the members lie over the page, as long as somebody looks at them', async () => {
  const { page } = ada;
  const members = page.locator('.communities-members');
  const toggle = page.locator('[data-opens-aside]');
  await page.setViewportSize({ width: 1000, height: 640 });
  await enterChannel(ada);
  const width = () => page.locator('.chat-main').evaluate(({ clientWidth }) => clientWidth);
  const before = await width();
  const closings = [() => toggle.click(), () => page.keyboard.press('Escape'), () => field(ada).click()];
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

test('also in the smallest window people see what they search a channel for', async () => {
  const { page } = ada;
  await page.setViewportSize({ width: 640, height: 600 });
  await page.keyboard.press('Control+F');
  const search = page.locator('.chat-header').getByRole('searchbox');
  expect((await search.boundingBox())!.width).toBeGreaterThan(50);
  await search.press('Escape');
  await page.setViewportSize({ width: 1440, height: 900 });
});

test('one key and a few letters lead anywhere, and back to what was being written', async () => {
  const { page } = ada;
  const begun = (channel: string) => page.getByPlaceholder(`Message #${channel}`).and(page.locator(':focus')).waitFor();
  await page.getByRole('button', { name: 'Home', exact: true }).click();
  await page.keyboard.press('Control+K');
  await page.keyboard.type('small');
  await page.keyboard.press('Enter');
  await begun('general');
  await page.keyboard.press('Control+K');
  await palette().waitFor();
  await page.keyboard.press('Escape');
  await palette().waitFor({ state: 'detached' });
  expect(await isOpen()).toBe(true);
  await begun('general');

  await page.getByRole('button', { name: 'Search or jump to…' }).press('Enter');
  await page.keyboard.type('news');
  await page.getByRole('option', { name: 'news' }).waitFor();
  await page.keyboard.press('Enter');
  await begun('news');
});

test('a locked window tells nothing until its person is back, not even after a restart', async () => {
  const name = 'Small world';
  await ada.page.keyboard.press('Control+Shift+L');
  await ada.page.getByRole('dialog', { name: 'Corvela app locked' }).waitFor();
  await expect.poll(() => ada.page.getByText(name).first().isVisible()).toBe(false);

  await ada.restart();
  const password = ada.page.getByLabel('Account password');
  await password.waitFor();
  expect(await ada.page.getByText(name).first().isVisible()).toBe(false);
  await ada.page.keyboard.press('Control+K');
  expect(await palette().count()).toBe(0);
  await password.fill(smallPeople.ada.password);
  await ada.page.keyboard.press('Enter');
  await ada.page.locator('[data-nav-key="communities"].is-active').waitFor();
});

test('a link leads to its message, wherever the person was before, and so does what a search has found', async () => {
  const { news: channel } = small;
  const id = await sayElsewhere(await signInElsewhere(backend, 'ada'), 'The lamp is lit', { channel });
  await ada.page.getByRole('button', { name: 'Open communities' }).click();
  await ada.page.locator('.community-hub').waitFor();
  const link = `zuvan://community/${small.community}/channel/${channel}/message/${id}`;
  await ada.restart(link);
  const lamp = ada.page.locator('.message-search-highlight', { hasText: 'The lamp is lit' });
  await lamp.click({ button: 'right' });
  await ada.page.getByRole('menuitem', { name: 'Copy message link' }).click();
  const address = `https://corvela.example/c/small-world/posts/${id}`;
  await expect.poll(() => ada.desktop.readClipboard()).toBe(address);
  const scrollAway = async () => {
    await lamp.hover();
    await ada.page.mouse.wheel(0, -100);
    await lamp.waitFor({ state: 'detached' });
  };
  await scrollAway();
  await ada.desktop.openUrl(link);
  await lamp.waitFor();
  await scrollAway();
  await sayElsewhere(await signInElsewhere(backend, 'ada'), address);
  await ada.page.getByRole('button', { name: 'general' }).first().click();
  await ada.page.getByRole('link', { name: address }).first().click();
  await lamp.waitFor();
  await scrollAway();
  const search = ada.page.getByRole('button', { name: 'Search this channel' });
  await search.click();
  await ada.page.keyboard.type('lamp');
  await ada.page.getByText('The lamp is lit').click();
  await lamp.waitFor();
  await search.waitFor();
});

test('unsaved work is lost to no link and no press unless the person says so', async () => {
  const { page } = ada;
  const question = page.getByRole('dialog', { name: 'Leave without saving?' });
  const name = page.getByLabel('Community name');
  await enterChannel(ada);
  await manage(ada, 'Settings');
  await name.fill('Smaller world');
  await ada.desktop.openUrl(`zuvan://community/${small.community}/channel/${small.news}`);
  await question.getByRole('button', { name: 'Stay' }).click();
  expect(await name.inputValue()).toBe('Smaller world');
  await page.getByRole('navigation').getByRole('button', { name: 'Roles', exact: true }).click();
  await question.getByRole('button', { name: 'Leave' }).click();
  await page.locator('[data-admin-section="roles"]').waitFor();
  expect(await isOpen()).toBe(true);
  await page.keyboard.press('Escape');
});

test('who signs out leaves nothing behind', async () => {
  await signOut(ada);
  await leaveDrafts(ada);
  await ada.page.locator('.global-app-sidebar').waitFor({ state: 'detached' });
  await ada.restart();
  await expect.poll(() => ada.page.locator('#root > *').count()).toBeGreaterThan(0);
  expect(await ada.page.getByText('Small world').count()).toBe(0);
});
