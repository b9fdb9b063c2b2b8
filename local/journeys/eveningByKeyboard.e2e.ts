import { expect, test } from 'vitest';
import { friendshipOf, friendships } from '../backend/modules/people/relations.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { openSettings } from './account.ts';
import { channelEntry } from './community.ts';
import { enterChannel, read, say } from './conversation.ts';
import { accept, goTo } from './evening.ts';
import { journey } from './journey.ts';
import { hear, voiceRooms } from './voiceRoom.ts';

/* The evening once more, as Ada lives it: in Russian, in the dark, in a small window, without a mouse, far from the backend. */

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general', seeds: [voiceRooms] });
backend.db(friendships).insert(friendshipOf(smallPeople.ada.id, smallPeople.ben.id));

await ada.page.setViewportSize({ width: 1100, height: 700 });
await openSettings(ada, 'Language & Region');
await ada.page.getByRole('radio', { name: 'Русский' }).click();
await ada.page.keyboard.press('Escape');
await ada.page.locator('.ui-theme-toggle').click();
await ada.page.getByRole('button', { name: 'Открыть сообщества' }).waitFor();
const mend = backend.trouble.delay('', 1_000);

const press = (name: string) => ada.page.getByRole('button', { name, exact: true }).first().press('Enter');

/** Finds a place or a person from wherever she is. */
async function jumpTo(name: string): Promise<void> {
  const { keyboard } = ada.page;
  await keyboard.press('Control+k');
  await ada.page.getByRole('combobox', { name: /^Ищи/ }).and(ada.page.locator(':focus')).waitFor();
  await keyboard.type(name);
  await ada.page.getByRole('option', { name }).first().waitFor();
  await keyboard.press('Enter');
}

test('she finds the channel, and her words stand there before the backend has heard of them', async () => {
  await jumpTo('news');
  await ada.page.getByPlaceholder('Написать в #news').and(ada.page.locator(':focus')).waitFor();
  const before = backend.countRequests('rpc/send_text_message');
  await ada.page.keyboard.type('Привет, Бен!');
  await ada.page.keyboard.press('Enter');
  await read(ada, 'Привет, Бен!');
  await channelEntry(ben, 'news').click();
  await read(ben, 'Привет, Бен!');
  expect(backend.countRequests('rpc/send_text_message')).toBe(before + 1);
});

test('she calls Ben, and shows him her screen in a room', async () => {
  await jumpTo('Ben');
  await press('Написать');
  await press('Звонок');
  await accept(ben, 'Ada');
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await press('Завершить звонок');

  await ada.page.getByPlaceholder('Написать: Ben').focus();
  await jumpTo('hall');
  await press('Войти в комнату');
  await press('Показать экран');
  const picker = ada.page.getByRole('dialog');
  await picker.getByRole('button', { pressed: true }).and(ada.page.locator(':focus')).waitFor();
  await picker.getByRole('button', { name: 'Показать', exact: true }).press('Enter');
  await goTo(ben, 'live');
  await ben.page.getByRole('main').getByText('Ada is live').first().click();
  const picture = ben.page.getByRole('main').locator('video');
  await expect.poll(() => picture.evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0);
  await press('Остановить показ');
  await press('Выйти из голосовой комнаты');
});

test('she plans Saturday, and on Sunday home tells her in her language what waited', async () => {
  const { page } = ada;
  await goTo(ada, 'events');
  await press('Создать событие');
  const wizard = page.getByRole('dialog', { name: /^Новое событие/ });
  await wizard.getByLabel('Название').and(page.locator(':focus')).waitFor();
  await page.keyboard.type('Прогулка вокруг озера');
  await page.keyboard.press('Enter');
  for (const step of ['Время', 'Место', 'Для кого', 'Места', 'Детали', 'Обложка']) {
    await page.getByRole('dialog', { name: `Новое событие · ${step}` }).waitFor();
    if (step === 'Для кого') {
      await wizard.getByRole('combobox', { name: 'Сообщество' }).press('Enter');
      await page.getByRole('option', { name: 'Small world' }).press('Enter');
    }
    await wizard.getByRole('button', { name: 'Продолжить' }).press('Enter');
  }
  await wizard.getByRole('button', { name: 'Опубликовать' }).press('Enter');
  await wizard.waitFor({ state: 'detached' });

  await page.context().setOffline(true);
  await enterChannel(ben);
  await say(ben, '@ada that was a good evening');
  await read(ben, 'that was a good evening');
  await ada.restart();
  await goTo(ada, 'feed');
  const today = ada.page.getByRole('region', { name: 'Сегодня для тебя' });
  await today.getByText('1 непрочитанное упоминание').waitFor();
  await today.getByText('Прогулка вокруг озера').waitFor();
  mend();
});
