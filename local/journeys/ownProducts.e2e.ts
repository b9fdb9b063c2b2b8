/*
 * Takes a product from the first draft through review and publication to somebody who comes across
 * it by a link. Ada works in her window, the review is done by a client signed in as Dora, and Ben
 * sees the result in his. The stages depend on each other: only a product handed in is approved
 * here, and only then does the test publish it. A restart in between shows that the draft is kept.
 */
import { expect, test } from 'vitest';
import { describeOwn } from '../backend/modules/business/productDrafts.ts';
import { business_products } from '../backend/modules/business/products.ts';
import { reviewProduct } from '../backend/world/reviewProduct.ts';
import { messageOf, say } from './conversation.ts';
import { signInElsewhere } from './elsewhere.ts';
import { journey } from './journey.ts';

const { ada, ben, backend } = await journey({ people: ['ada', 'ben'], channel: 'general' });

const link = 'https://corvela.example/business/@small-kettles';
const kettle = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
const press = (name: string) => ada.page.getByRole('button', { name, exact: true }).click();
const confirm = () => ada.page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
/**
 * The name matches in part, so Price would fit Price display as well. That one is a combobox, and
 * asking for a textbox keeps it out.
 */
const field = (name: string) => ada.page.getByRole('textbox', { name });

async function openProducts() {
  await press('Business');
  await press('Products');
}

/**
 * Takes the first product there is, which is right as long as Ada has written a single one. It has
 * to be in review by then, so the caller waits for that first.
 */
async function approve() {
  const [product] = backend.db(business_products).where({});
  const dora = await signInElsewhere(backend, 'dora');
  // Reads the product as its owner is shown it and passes that on, so the review applies to the
  // revision that was handed in.
  const handedIn = describeOwn(backend.db, product!, 'organization_owner') as Parameters<typeof reviewProduct>[1];
  expect(await reviewProduct(dora, handedIn, 'approved')).toBe('approved');
}

test('Ada writes a product, goes on the next day, and Ben finds it once it was approved and published', async () => {
  await openProducts();
  await press('Add your first product');
  await field('Product name').fill('Singing kettle');
  await ada.page.getByRole('combobox', { name: 'Price display' }).click();
  await ada.page.getByRole('option', { name: 'Fixed price' }).click();
  await field('Price').fill('49.50');
  await press('Create product draft');
  await ada.page.getByLabel('Image file').setInputFiles({ name: 'kettle.png', mimeType: 'image/png', buffer: kettle });
  // It takes the place of the button that was pressed last, which spares it from a pointer for a moment.
  await ada.page.getByRole('button', { name: 'Save product details' }).press('Enter');
  await ada.page.getByText(/^The saved action was confirmed/).waitFor();

  // Stands for the next day. The product is then opened from the list by its name, and its state
  // is read anew.
  await ada.restart();
  await openProducts();
  await press('Singing kettle');
  await ada.page.getByText('In draft').waitFor();
  await press('Submit for review');
  await confirm();
  await ada.page.getByText('In review').waitFor();
  await approve();
  await press('Publish approved revision');
  await confirm();
  await ada.page.getByRole('button', { name: 'View product' }).waitFor();

  // Ben says the link himself and opens it from the message, so he reaches the profile as any
  // reader of the channel would.
  await say(ben, link);
  await messageOf(ben, link).getByRole('link').last().click();
  const shown = ben.page.getByRole('main', { name: 'Business profile of Small Kettles' });
  // Entered as 49.50 under Fixed price, it is shown to others with its currency as $49.50.
  await shown.getByText('$49.50').waitFor();
  await shown.getByRole('button', { name: 'Open Singing kettle' }).click();
  await ben.page
    .getByRole('main', { name: /Singing kettle/ })
    .getByRole('img')
    .first()
    .waitFor();
});
