import { expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { small } from '../backend/world/smallWorld.ts';
import { read } from './conversation.ts';
import { sayElsewhere, signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

declare const zuvanDesktop: DesktopBridge;

/** Nobody has agreed yet that an account remembers which places somebody wants to hear in full. */
const { ben, backend } = await journey({ people: ['ben'], agreed: false });
/** Only what she does arrives here. */
const ada = await signInElsewhere(backend, 'ada');

const bell = () => ben.page.locator('.shell-bell');
const unread = (count: number) => bell().getByText(`${count}`, { exact: true }).waitFor();
async function home() {
  await ben.page.getByRole('button', { name: 'Home', exact: true }).click();
  await ben.page.getByRole('main', { name: 'Home mention feed' }).waitFor();
}

test('of news, and of places heard in full, a person hears with a minimized window and after a restart', async () => {
  await home();
  await ben.page.getByRole('button', { name: 'Open Small world' }).first().click({ button: 'right' });
  await ben.page.getByRole('menuitemcheckbox', { name: 'Notify me of every message' }).click();
  await ben.page.evaluate(() => zuvanDesktop.windowControl('minimize'));
  await sayElsewhere(ada, 'the kettle is on');
  const cards = await ben.cards('Corvela notifications');
  await cards.getByRole('heading', { name: 'Small world · #general' }).hover();
  await cards.getByRole('button', { name: 'Open conversation' }).click();
  await read(ben, 'the kettle is on');
  await expect.poll(() => bell().innerText()).toBe('');

  await home();
  await sayElsewhere(ada, 'Tea for everybody', { channel: small.news });
  await unread(1);
  await ben.restart();
  await sayElsewhere(ada, 'the kettle is empty');
  await unread(2);
  await bell().getByRole('button').click();
  const panel = ben.page.getByRole('dialog', { name: 'Notifications' });
  await panel.getByRole('button', { name: /Tea for everybody/ }).click();
  await ben.page.locator('#zuvan-main-content').getByText('Tea for everybody').waitFor();
  await unread(1);
});
