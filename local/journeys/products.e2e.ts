import { expect, test } from 'vitest';
import { publishedPicturePath, publishedPictures } from '#business/product/pictureDelivery.ts';
import { seed } from '../backend/core/module.ts';
import { business_product_revisions, namePicture } from '../backend/modules/business/products.ts';
import { friendshipOf, friendships } from '../backend/modules/people/relations.ts';
import { addWorkshop } from '../backend/world/build/addWorkshop.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { enterChannel, messageOf, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** The lamp has pictures that are higher than wide. */
const workshop = seed(({ db, storage }) => {
  addWorkshop(db);
  db(friendships).insert(friendshipOf(smallPeople.ada.id, smallPeople.ben.id));
  const id = steadyId('revision fener');
  const revision = db(business_product_revisions).need(id);
  const { content } = revision;
  const media = content.media.map(picture => ({ ...picture, width: 800, height: 1200 }));
  db(business_product_revisions).update({ id }, { content: { ...content, media } });
  const drawing = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="800" height="1200"/>');
  for (const { id: mediaId } of media) {
    storage.put(publishedPictures, publishedPicturePath(namePicture(revision, mediaId)), drawing, 'image/svg+xml');
  }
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

test('in a small window the offer stands between the pictures and what else there is to read', async () => {
  const { page } = ben;
  await page.setViewportSize({ width: 640, height: 600 });
  const pictures = (await lamp(ben).getByRole('region', { name: 'Pictures of the product' }).boundingBox())!;
  const offer = (await lamp(ben).getByRole('complementary').boundingBox())!;
  const more = (await lamp(ben).getByRole('tablist').first().boundingBox())!;
  expect(offer.y).toBeGreaterThan(pictures.y + pictures.height);
  expect(more.y).toBeGreaterThan(offer.y + offer.height);
  await page.setViewportSize({ width: 1440, height: 900 });
});

/** Ada gives the lamp to others from its page. */
async function share(person: Person, way: string, place: RegExp, note: string): Promise<void> {
  await lamp(person).getByRole('button', { name: 'Share product' }).click();
  const sharing = person.page.getByRole('dialog', { name: 'Share product' });
  await sharing.getByRole('radio', { name: way }).click();
  await sharing.getByRole('radio', { name: place }).click();
  await sharing.getByRole('textbox', { name: 'Add a note' }).fill(note);
  await sharing.getByRole('button', { name: 'Send' }).click();
  await sharing.waitFor({ state: 'detached' });
}

test('Ben sees the lamp in the channel and in his messages, and comes back from it to where he was', async () => {
  await enterChannel(ben, 'general');
  await ada.page.getByRole('link', { name: /variant/ }).click();
  await share(ada, 'Share in a Corvela community', /#general/, 'For the porch?');
  await share(ada, 'Share in a Corvela message', /Ben/, 'This is the one');

  const cardBelow = (words: string) => messageOf(ben, words).getByRole('article', { name: /^Shared product: .*Fener/ });
  await cardBelow('For the porch?').getByText('₺1,350').waitFor();
  await ben.page.locator('[data-nav-key="dm"]').click();
  await ben.page.locator('.direct-conversation').filter({ hasText: 'Ada' }).click();
  await cardBelow('This is the one').getByRole('button').click();
  await lamp(ben).getByText('₺1,350').waitFor();
  await lamp(ben).getByRole('button', { name: 'Back' }).click();
  await cardBelow('This is the one').getByRole('button').click();
  await lamp(ben)
    .getByRole('region', { name: 'Community shares' })
    .getByRole('button', { name: 'Preview share 1' })
    .click();
  await ben.page
    .getByRole('dialog', { name: 'Share preview' })
    .getByRole('button', { name: 'Open original share' })
    .click();
  await cardBelow('For the porch?').waitFor();
});
