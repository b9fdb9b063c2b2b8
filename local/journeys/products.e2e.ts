import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { business_product_revisions } from '../backend/modules/business/products.ts';
import { addWorkshop } from '../backend/world/build/addWorkshop.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { enterChannel, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** The lamp has pictures that are higher than wide. */
const workshop = seed(({ db, storage }) => {
  addWorkshop(db);
  const id = steadyId('revision fener');
  const { content } = db(business_product_revisions).get(id)!;
  const media = content.media.map(picture => ({ ...picture, width: 800, height: 1200 }));
  db(business_product_revisions).update({ id }, { content: { ...content, media } });
  const drawing = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="800" height="1200"/>');
  for (const { delivery } of media) storage.put(delivery.bucket, delivery.path, drawing, 'image/svg+xml');
});
const { ada, ben } = await journey({ people: ['ada', 'ben'], channel: 'general', seeds: [workshop] });

const lamp = ({ page }: Person) => page.getByRole('main', { name: /Fener/ });
const visited = ({ desktop }: Person) => desktop.recorded('shell.openExternal');
const shop = 'https://atolye-isik.example/fener';

test('Ada sends Ben the lamp that she has chosen, and he goes on to its seller', async () => {
  await say(ada, 'Look: https://corvela.example/business/@atolye-isik/products/fener');
  await ada.page.getByRole('link', { name: /fener/ }).click();
  const picture = lamp(ada).getByRole('figure');
  expect(await picture.evaluate(one => one.clientHeight / one.parentElement!.clientHeight)).toBeCloseTo(1);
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
