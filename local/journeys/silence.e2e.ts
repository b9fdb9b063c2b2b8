import { expect, test } from 'vitest';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { leaveDrafts, openSettings, signInByHand, signOut } from './account.ts';
import { enterChannel, field } from './conversation.ts';
import { sayElsewhere, signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

const { ben, backend } = await journey({ people: ['ben'] });
const ada = await signInElsewhere(backend, 'ada');

const bell = () => ben.page.locator('.shell-bell');
const unread = (count: number) => bell().getByText(`${count}`, { exact: true }).waitFor();
async function findInMenu(entry: string) {
  await ben.page.locator('[data-nav-key="communities"]').click();
  await ben.page.locator('.server-button').click({ button: 'right' });
  return ben.page.getByRole('menuitem', { name: entry });
}

test('whoever wants silence hears of mentions alone, and finds everything in the inbox', async () => {
  const benElsewhere = await signInElsewhere(backend, 'ben');
  const question = await sayElsewhere(benElsewhere, 'Who has the ladder?');
  await (await findInMenu('Mute community')).click();
  await openSettings(ben, 'Notifications');
  await ben.page.getByRole('switch', { name: /^Quiet hours/ }).click();
  await ben.page.getByLabel('From', { exact: true }).fill('00:00');
  await ben.page.getByLabel('To', { exact: true }).fill('23:59');
  await ben.page.keyboard.press('Escape');

  await sayElsewhere(ada, 'I have it', { answered: question });
  await unread(1);
  await sayElsewhere(ada, '@ben come and get it');
  const cards = await ben.cards('Corvela notifications');
  await cards.getByRole('heading', { name: 'Ada mentioned you' }).waitFor();
  expect(await cards.getByRole('heading').count()).toBe(1);
  await unread(2);
  await ben.restart();
  await unread(2);
  await (await findInMenu('Unmute community')).click();
});

test('nothing of one person reaches the next at the same machine, and everything lives on after lost channels', async () => {
  await (await findInMenu('Mute community')).click();
  await enterChannel(ben);
  await field(ben).fill('Not for everybody');
  const mend = backend.trouble.refuse('GET /rest/v1/notifications', 500);
  await signOut(ben);
  await leaveDrafts(ben);
  await signInByHand(ben, 'dora', smallPeople.dora.password);
  await enterChannel(ben);
  expect(await field(ben).inputValue()).toBe('');
  await (await findInMenu('Mute community')).waitFor();
  await ben.page.keyboard.press('Escape');
  expect(await bell().innerText()).toBe('');
  mend();

  backend.trouble.closeChannels();
  await sayElsewhere(ada, '@dora are you there?');
  await unread(1);
});
