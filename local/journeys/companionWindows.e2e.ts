import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { runApplication } from '../shell/runApplication.ts';

declare const zuvanDesktop: DesktopBridge;

let application: Awaited<ReturnType<typeof runApplication>>;

beforeAll(async () => {
  application = await runApplication({ unseen: true });
}, 30_000);

afterAll(() => application.stop());

/** The main window first, then the others as they were opened. */
const windows = async () => (await application.desktop.windows()).map(({ title, visible }) => [title, visible]);

test('a conversation in a window of its own, and the way back', async () => {
  const main = await application.page(url => /^http[^?]+$/.test(url));
  const openChat = () =>
    main.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'quay' }));
  const key = 'companion:chat:quay';
  expect([await openChat(), await openChat()]).toEqual([
    { key, created: true },
    { key, created: false },
  ]);
  const chat = await application.page(url => url.includes('zuvanWindow=companion&type=chat'));
  expect(await chat.evaluate(() => zuvanDesktop.companion.getContext())).toMatchObject({ key, conversationId: 'quay' });
  expect(await main.evaluate(() => zuvanDesktop.companion.getContext())).toBeNull();
  await expect(main.evaluate(() => zuvanDesktop.companion.setAlwaysOnTop(true))).rejects.toThrow(
    'Companion context required.',
  );

  const heard = main.evaluate(() => new Promise(hear => zuvanDesktop.deepLinks.onOpen(hear)));
  expect(await chat.evaluate(() => zuvanDesktop.companion.openProfile({ username: 'Ada' }))).toBe(true);
  expect(await heard).toBe('zuvan://profile/ada');
  expect(await windows()).toEqual([
    ['Corvela', true],
    ['Corvela Companion chat', false],
  ]);

  await main.evaluate(() => zuvanDesktop.companion.enterMode());
  await expect.poll(windows).toEqual([
    ['Corvela', false],
    ['Corvela Companion home', true],
  ]);
});
