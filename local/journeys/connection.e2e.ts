import { expect, test } from 'vitest';
import { service_announcements } from '../backend/modules/core/clientConfig.ts';
import { channelEntry } from './community.ts';
import { enterChannel, field, read, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general' });

const textsOf = ({ page }: Person) => page.locator('[data-message-id] p').allInnerTexts();

test('the windows feel the trouble of the backend', async () => {
  const reach = () =>
    ben.page.evaluate(address => fetch(address).then(reply => reply.ok), `${backend.address}/rest/v1/`);
  expect(await reach()).toBe(true);
  const mend = await backend.trouble.outage();
  await expect(reach()).rejects.toThrow('Failed to fetch');
  await mend();
  expect(await reach()).toBe(true);
});

test('what was written without a connection arrives once and in order, and is there after a restart', async () => {
  const requests = () => backend.countRequests('rpc/send_');
  const before = requests();
  await ada.page.context().setOffline(true);
  await say(ada, 'First', 'Regretted', 'Second');
  await expect.poll(() => textsOf(ada)).toEqual(['First', 'Regretted', 'Second']);
  const regretted = ada.page.locator('[data-message-id]').filter({ hasText: 'Regretted' });
  await regretted.getByRole('button', { name: 'Remove' }).click();
  expect([await textsOf(ben), requests()]).toEqual([[], before]);
  await ada.page.context().setOffline(false);
  for (const person of [ben, ada]) await expect.poll(() => textsOf(person)).toEqual(['First', 'Second']);
  await ada.page.evaluate(() => localStorage.setItem('note', 'mine'));
  await ada.restart();
  const notes = [ada, ben].map(({ page }) => page.evaluate(() => localStorage.getItem('note')));
  expect(await Promise.all(notes)).toEqual(['mine', null]);
  await enterChannel(ada);
  await expect.poll(() => textsOf(ada)).toEqual(['First', 'Second']);
});

test('whoever clears the cache loses no file that waits to be sent', async () => {
  const kept = await ada.page.evaluate(async () => {
    await caches.open('waiting');
    await window.zuvanDesktop?.cache?.clear('all');
    return caches.keys();
  });
  expect(kept).toContain('waiting');
});

test('whoever comes back after hours finds the place and both texts that they left', async () => {
  const { page } = ada;
  await enterChannel(ada, 'news');
  const mend = backend.trouble.refuse('rpc/send_', 500);
  await say(ada, 'Stranded');
  await page.getByText('Failed · retry').waitFor();
  mend();
  await field(ada).fill('Half a thought');
  const renewals = () => backend.countRequests('auth/v1/token');
  const before = renewals();
  await page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 2 * 60 * 60_000;
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await expect.poll(renewals).toBeGreaterThan(before);
  await page.evaluate(() => {
    Date.now = () => performance.timeOrigin + performance.now();
  });
  expect(await field(ada).inputValue()).toBe('Half a thought');
  await page.getByRole('button', { name: 'Retry' }).click();
  await channelEntry(ben, 'news').click();
  await read(ben, 'Stranded');
});

/** What the menu of Ada's message offers. */
async function listActions(): Promise<string[]> {
  await enterChannel(ada);
  await ada.page.locator('[data-message-id]').first().click({ button: 'right' });
  await ada.page.getByRole('menuitem', { name: 'Delete message' }).waitFor();
  const actions = await ada.page.getByRole('menuitem').allInnerTexts();
  await ada.page.keyboard.press('Escape');
  return actions;
}

test('what the operators switch off is gone, also after a start that can’t ask them', async () => {
  expect(await listActions()).toContain('Edit message');
  const answer = { killSwitches: { disableMessageEditing: true } };
  backend.db(service_announcements).insert({ route: 'client-config', answer });
  await ada.page.reload();
  await expect.poll(listActions).not.toContain('Edit message');
  const mend = backend.trouble.drop('client-config');
  await ada.restart();
  expect(await listActions()).not.toContain('Edit message');
  mend();
});

test('a start without a connection says so; once there is one, what its owner wrote before goes by itself', async () => {
  await enterChannel(ada);
  const mend = await backend.trouble.outage();
  for (const text of ['Third', 'Fourth']) {
    await ada.page.getByPlaceholder('Message #general').fill(text);
    await ada.page.keyboard.press('Enter');
  }
  await expect.poll(() => ada.page.getByText('Sends when online').count()).toBe(2);
  await ada.restart();
  await ada.page.getByText('You’re still signed in.').waitFor();
  await mend();
  await ada.page.locator('[data-nav-key="communities"]').waitFor();
  await enterChannel(ben);
  await expect.poll(() => textsOf(ben)).toEqual(['First', 'Second', 'Third', 'Fourth']);
});
