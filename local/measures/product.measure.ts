import type { ProductCore } from '#business/products/productCore.ts';
import { seedStructuredDetails } from '#business/products/seedStructuredDetails.ts';
import type { Database } from '../backend/core/database.ts';
import { business_profiles } from '../backend/modules/business/businesses.ts';
import { business_product_drafts } from '../backend/modules/business/productDrafts.ts';
import { business_products } from '../backend/modules/business/products.ts';
import { organization_members } from '../backend/modules/business/teams.ts';
import { idOf } from '../backend/world/people.ts';
import type { Measure } from './measure.ts';
import { typeWords } from './typeWords.ts';

const choices = Array.from({ length: 8 }, (_, number) => number + 1);

export const measure: Measure = async ({ openPerson, backend, floors: { frame } }) => {
  addProduct(backend.db);
  const person = await openPerson();
  const press = (name: string) => person.page.getByRole('button', { name, exact: true }).first().click();
  await press('Business');
  await press('Products');
  await press('Cup');
  await person.page.locator('.business-product-form input').first().waitFor();
  const name = await person.page.evaluate(typeWords, {
    field: '.business-product-form input',
    words: ['Cup of the house', 'Cup for two'],
  });
  await person.page.getByRole('tab', { name: 'Details' }).click();
  await press('Colour 1, size 1');
  const variant = await person.page.evaluate(typeWords, {
    field: 'fieldset[aria-label="Colour 1, size 1"] > .business-item-fields input',
    words: ['The blue one', 'The small one'],
  });
  await person.close();
  return [
    { name: 'A product of 64 variants, each key', times: name, floor: frame, target: 1.2 * frame },
    { name: 'One of its variants, each key', times: variant, floor: frame, target: 1.2 * frame },
  ];
};

/** Somebody sells a cup in eight colours and eight sizes. */
function addProduct(db: Database): void {
  const organization_id = crypto.randomUUID();
  const product_id = crypto.randomUUID();
  const core: ProductCore = {
    name: 'Cup',
    slug: 'cup',
    shortDescription: '',
    description: '',
    productType: 'physical_product',
    priceDisplayMode: 'fixed_price',
    priceAmountMinor: 1_200,
    maximumPriceAmountMinor: null,
    currency: 'EUR',
    availability: 'available',
    purchaseUrl: null,
    productUrl: null,
    supportUrl: null,
  };
  const options = ['Colour', 'Size'].map((name, position) => ({
    id: crypto.randomUUID(),
    name,
    position,
    values: choices.map((choice, position) => ({
      id: crypto.randomUUID(),
      label: `${name} ${choice}`,
      position,
      swatchHex: null,
    })),
  }));
  const [colours = [], sizes = []] = options.map(({ values }) => values);
  const variants = colours.flatMap(colour =>
    sizes.map(size => ({
      id: crypto.randomUUID(),
      title: `${colour.label}, ${size.label.toLowerCase()}`,
      optionValueIds: [colour.id, size.id],
      mediaIds: [],
      offerId: null,
    })),
  );
  db(business_profiles).insert({ organization_id, slug: 'cups', display_name: 'Cups', public_status: 'published' });
  db(organization_members).insert({ organization_id, user_id: idOf('elif'), role: 'organization_owner' });
  db(business_products).insert({ id: product_id, organization_id, slug: core.slug });
  db(business_product_drafts).insert({
    product_id,
    core,
    details: { ...seedStructuredDetails(core), options, variants },
  });
}
