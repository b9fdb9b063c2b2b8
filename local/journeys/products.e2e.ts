import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { addWorkshop } from '../backend/world/build/addWorkshop.ts';
import { enterChannel, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const workshop = seed(({ db }) => addWorkshop(db));
const { ada, ben } = await journey({ people: ['ada', 'ben'], channel: 'general', seeds: [workshop] });

const lamp = ({ page }: Person) => page.getByRole('main', { name: /Fener/ });
const visited = ({ desktop }: Person) => desktop.recorded('shell.openExternal');
const shop = 'https://atolye-isik.example/fener';

test('Ada sends Ben the lamp that she has chosen, and he goes on to its seller', async () => {
  await say(ada, 'Look: https://corvela.example/business/@atolye-isik/products/fener');
  await ada.page.getByRole('link', { name: /fener/ }).click();
  await lamp(ada).getByRole('radio', { name: 'Ink' }).click();
  await lamp(ada).getByText('₺1,350').waitFor();
  await lamp(ada).getByRole('button', { name: 'Share' }).click();
  const sharing = ada.page.getByRole('dialog', { name: 'Share product' });
  await sharing.getByRole('button', { name: 'Copy link' }).click();
  await expect.poll(() => ada.desktop.readClipboard()).toContain('variant');
  const link = await ada.desktop.readClipboard();
  await ada.page.keyboard.press('Escape');
  await enterChannel(ada, 'general');
  await say(ada, `This one: ${link}`);

  await ben.page.getByRole('link', { name: /variant/ }).click();
  await lamp(ben).getByText('₺1,350').waitFor();
  await lamp(ben).getByRole('button', { name: 'View at the seller' }).click();
  const notice = ben.page.getByRole('dialog', { name: 'On to the seller' });
  await notice.getByRole('checkbox').click();
  expect(await visited(ben)).toEqual([]);
  await notice.getByRole('button', { name: 'Open in browser' }).click();
  await expect.poll(() => visited(ben)).toEqual([[shop]]);
  await notice.waitFor({ state: 'detached' });
});

test('after a restart Ben is still not asked again', async () => {
  await ben.restart();
  await enterChannel(ben, 'general');
  await ben.page.getByRole('link', { name: /variant/ }).click();
  await lamp(ben).getByRole('button', { name: 'View at the seller' }).click();
  await expect.poll(() => visited(ben)).toEqual([[shop]]);
});
