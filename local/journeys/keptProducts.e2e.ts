import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { business_product_report_intakes } from '../backend/modules/business/productReports.ts';
import { business_product_revisions } from '../backend/modules/business/products.ts';
import { addWorkshop } from '../backend/world/build/addWorkshop.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { enterChannel, say } from './conversation.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

const workshop = seed(({ db }) => addWorkshop(db));
const run = await journey({ people: ['ada', 'ben'], channel: 'general', seeds: [workshop] });
const { ada, ben } = run;

async function visit({ page }: Person, product: string) {
  await page.getByRole('link', { name: new RegExp(`products/${product}$`) }).click();
}
const dialog = ({ page }: Person) => page.getByRole('dialog');

test('Ben files a product into a new collection, reports another, and hears when the first gets cheaper', async () => {
  for (const product of ['fener', 'cable'])
    await say(ada, `https://corvela.example/business/@atolye-isik/products/${product}`);
  await visit(ben, 'fener');
  await ben.page.getByRole('button', { name: 'Save product' }).click();
  await dialog(ben).getByLabel('New collection name').fill('Desk');
  await ben.page.keyboard.press('Enter');
  await dialog(ben).getByRole('switch', { name: /Desk/, checked: true }).waitFor();
  await dialog(ben).getByRole('button', { name: 'Done' }).click();
  await ben.page.getByRole('button', { name: 'Price alert' }).click();
  await ben.page.getByText('You’ll hear when the price drops.').waitFor();

  await enterChannel(ben);
  await visit(ben, 'cable');
  await ben.page.getByRole('button', { name: 'Report product' }).click();
  await dialog(ben).getByLabel('Report reason').fill('It bites');
  await dialog(ben).getByText('Cloth cable').waitFor();
  await dialog(ben).getByRole('button', { name: 'Send report' }).click();
  await ben.page.getByText('Your report was received').waitFor();
  await dialog(ben).getByRole('button', { name: 'Close', exact: true }).click();
  expect(run.backend.db(business_product_report_intakes).where()).toMatchObject([{ reason: 'It bites' }]);

  const id = steadyId('revision fener');
  const { content } = run.backend.db(business_product_revisions).need(id);
  const offers = content.offers.map(offer => ({ ...offer, amountMinor: 99_000 }));
  run.backend.db(business_product_revisions).update({ id }, { content: { ...content, offers } });
  await ben.page.locator('.shell-bell').getByText('1', { exact: true }).waitFor();
  await ben.page.locator('.shell-bell').getByRole('button').click();
  await ben.page.getByText('The price has dropped.').click();
  await ben.page.getByRole('main', { name: /Fener/ }).getByText('₺990').waitFor();
});

test('after a restart he finds what he has kept', async () => {
  await ben.restart();
  await enterChannel(ben);
  await visit(ben, 'cable');
  await ben.page.getByRole('button', { name: 'Save product' }).click();
  await dialog(ben)
    .getByRole('switch', { name: /all saved/, checked: true })
    .waitFor();
  await dialog(ben).getByRole('button', { name: 'See all' }).click();
  await ben.page.getByRole('button', { name: /^Desk \d/ }).click();
  await ben.page.getByRole('button', { name: /^Open Desk lamp/ }).click();
  await ben.page.getByRole('button', { name: 'Save product', pressed: true }).waitFor();
});
