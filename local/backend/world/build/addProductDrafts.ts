import { createHash } from 'node:crypto';
import { pictureBucket, picturePath } from '#business/products/pictureUpload.ts';
import type { ProductCore } from '#business/products/productCore.ts';
import type { Services } from '../../core/module.ts';
import {
  business_category_drafts,
  business_category_revisions,
  draftCategories,
} from '../../modules/business/categories.ts';
import { toContent } from '../../modules/business/productContent.ts';
import { business_product_drafts } from '../../modules/business/productDrafts.ts';
import { business_product_uploads } from '../../modules/business/productPictures.ts';
import { business_product_revisions, business_products } from '../../modules/business/products.ts';
import { hoursAgo } from '../hoursFromNow.ts';
import { idOf } from '../people.ts';
import { workshop } from '../products.ts';
import { steadyId } from '../steadyId.ts';

const { organization_id: organizationId } = workshop;

/** A picture as those who write a product have brought it. */
export function addUpload({ db, storage }: Services, slug: string, media_id: string, content: Uint8Array): void {
  const productId = steadyId(`product ${slug}`);
  const mime_type = 'image/webp';
  const created_at = new Date(Date.now() - 80 * 86_400_000).toISOString();
  db(business_product_uploads).insert({
    media_id,
    product_id: productId,
    user_id: idOf('elif'),
    request_id: crypto.randomUUID(),
    mime_type,
    size_bytes: content.length,
    sha256: createHash('sha256').update(content).digest('hex'),
    state: 'ready_for_review',
    safety: 'clean',
    version: 3,
    width: 1200,
    height: 800,
    upload_expires_at: created_at,
    created_at,
    updated_at: created_at,
  });
  storage.put(
    pictureBucket,
    picturePath({ organizationId, productId, mediaId: media_id, mimeType: mime_type }),
    content,
    mime_type,
  );
}

type Written = Pick<ProductCore, 'name' | 'slug' | 'shortDescription' | 'productType' | 'priceAmountMinor'>;

const drafts: readonly [Written, state?: 'submitted' | 'requires_changes', reason?: string][] = [
  [
    {
      name: 'Reading light “Kandil”',
      slug: 'kandil',
      productType: 'physical_product',
      priceAmountMinor: 89_000,
      shortDescription: 'Clips to a shelf. We still argue about the switch.',
    },
  ],
  [
    {
      name: 'Gift voucher',
      slug: 'gift-voucher',
      productType: 'digital_product',
      priceAmountMinor: 50_000,
      shortDescription: 'For people who want to choose their own light.',
    },
    'submitted',
  ],
  [
    {
      name: 'A bulb every season',
      slug: 'bulbs',
      productType: 'subscription',
      priceAmountMinor: 12_000,
      shortDescription: 'Four times a year, warm white.',
    },
    'requires_changes',
    'Please say how people can cancel it.',
  ] as const,
];

/** What the workshop is still writing, and how far each is. */
export function addProductDrafts({ db }: Services): void {
  for (const [written, state, public_reason] of drafts) {
    const core: ProductCore = {
      description: '',
      priceDisplayMode: 'fixed_price',
      maximumPriceAmountMinor: null,
      currency: 'TRY',
      availability: 'available',
      purchaseUrl: null,
      productUrl: null,
      supportUrl: null,
      ...written,
    };
    const product_id = steadyId(`product ${core.slug}`);
    db(business_products).insert({ id: product_id, organization_id: organizationId, slug: core.slug });
    db(business_product_drafts).insert({ product_id, core, details: null });
    if (!state) continue;
    const content = toContent(core, null, () => {
      throw new Error('It has no pictures.');
    });
    db(business_product_revisions).insert({
      product_id,
      slug: core.slug,
      state,
      content,
      public_reason: public_reason ?? null,
      created_at: hoursAgo(state === 'submitted' ? 5 : 50),
    });
  }
  changeLamp(db);
  changeCategories(db);
}

/** Spare parts would like to stand beside the lamps that they belong to. */
function changeCategories(db: Services['db']): void {
  const { version, categories } = draftCategories(db, organizationId);
  const [lamps, courses, parts, ...others] = categories;
  const changed = { organization_id: organizationId, categories: [lamps!, parts!, courses!, ...others] };
  db(business_category_drafts).upsert({ ...changed, version: version + 1 });
  db(business_category_revisions).insert({
    ...changed,
    draft_version: version + 1,
    number: 2,
    created_at: hoursAgo(3),
  });
}

/** Something that everybody sees already, and that its business would like to change. */
function changeLamp(db: Services['db']): void {
  const { product_id, content } = db(business_product_revisions).need(steadyId('revision fener'));
  const { highlights, offers, specGroups } = content;
  db(business_product_revisions).insert({
    product_id,
    number: 2,
    state: 'submitted',
    created_at: hoursAgo(1.5),
    content: {
      ...content,
      shortDescription: 'A dome of steel on an arm of walnut. It nods, and it stays where you leave it.',
      offers: offers.map(offer => ({ ...offer, amountMinor: (offer.amountMinor ?? 0) + 10_000 })),
      highlights: [
        ...highlights.slice(0, -1),
        {
          id: steadyId('fener walnut'),
          title: 'Walnut',
          iconKey: null,
          attributeId: null,
          description: 'From a tree that fell in the storm of last spring.',
        },
      ],
      specGroups: specGroups.map(group => ({
        ...group,
        attributes: group.attributes.map(one =>
          Array.isArray(one.value) ? { ...one, value: ['Steel', 'Walnut', 'Brass'] } : one,
        ),
      })),
    },
  });
}
