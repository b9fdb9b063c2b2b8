/*
 * Builds one workshop with its published products, their revisions and their categories, and in a
 * separate step stores the pictures of those products. The rows are written inside one
 * transaction. The picture step reads nothing back from the database: it works out the same ids
 * again from the slugs, so both steps must build them from the same words.
 */
import { publishedPicturePath, publishedPictures } from '#business/product/pictureDelivery.ts';
import { normalizePublicSlug } from '#core/identifiers/publicIdentifier.ts';
import type { Database } from '../../core/database.ts';
import type { Services } from '../../core/module.ts';
import { business_profiles } from '../../modules/business/businesses.ts';
import {
  business_category_drafts,
  business_category_publications,
  business_category_revisions,
} from '../../modules/business/categories.ts';
import { business_product_revisions, business_products, namePicture } from '../../modules/business/products.ts';
import { drawLamp } from '../art/lamp.ts';
import { lampColors, type PicturePlan, products, workshop } from '../products.ts';
import { steadyId } from '../steadyId.ts';
import { addUpload } from './addProductDrafts.ts';
import { type Picture, paint } from './paint.ts';

/** A business that makes lamps, and what it offers. Its pictures are added apart, as not everybody looks at them. */
export const addWorkshop = (db: Database): void => db.transaction(() => insertWorkshop(db));

/**
 * The profile goes in first, then a product and its published revision for each plan, and the
 * categories last, as they refer to the products by id.
 */
function insertWorkshop(db: Database): void {
  const { organization_id } = workshop;
  db(business_profiles).insert(workshop);
  for (const { slug, daysAgo, content } of products) {
    // Both ids follow from the slug alone, which lets the product name its revision before that
    // revision is inserted.
    const product_id = steadyId(`product ${slug}`);
    const revision_id = steadyId(`revision ${slug}`);
    const published_at = new Date(Date.now() - daysAgo * 86_400_000).toISOString();
    db(business_products).insert({
      id: product_id,
      organization_id,
      slug,
      published_revision_id: revision_id,
      published_at,
      name: content.name,
      status: 'published',
      updated_at: published_at,
    });
    db(business_product_revisions).insert({ id: revision_id, product_id, content, created_at: published_at });
  }
  sortProducts(db);
}

/** The categories that everybody sees, and a draft that says the same. */
function sortProducts(db: Database): void {
  const { organization_id } = workshop;
  // A set keeps the order of first appearance, so the category of the first product gets slot 1,
  // the next new one slot 2, and so on.
  const categories = [...new Set(products.map(({ category }) => category))].map((label, index) => ({
    categoryId: steadyId(`category ${label}`),
    slotNumber: index + 1,
    label,
    slug: normalizePublicSlug(label),
    productIds: products
      .filter(({ category }) => category === label)
      .map(({ slug }) => steadyId(`product ${slug}`))
      .sort(),
  }));
  db(business_category_drafts).insert({ organization_id, version: 1, categories });
  // Sixty days ago, for the revision and its publication alike.
  const published_at = new Date(Date.now() - 60 * 86_400_000).toISOString();
  const { id: revision_id } = db(business_category_revisions).insert({
    organization_id,
    categories,
    state: 'approved',
    decision_reason: 'Clear names, and everything is where one looks for it.',
    created_at: published_at,
  });
  // Makes the approved revision the published one; it needs the id that the insert above returned.
  db(business_category_publications).insert({ organization_id, revision_id, published_at });
}

/**
 * Works through the pictures one after another. Each is stored under its published path and also
 * handed on as an upload of the product, with the same bytes.
 */
export async function addProductPictures(services: Services, photos: ReadonlyMap<string, Picture>): Promise<void> {
  const draw = (plan: PicturePlan) => {
    // Photos come painted already, by name; a name that the map lacks would fail where the content
    // is read. Lamps are drawn on the spot, hence the await below, which takes either kind.
    if ('photo' in plan) return photos.get(plan.photo)!;
    const [color, backdrop] = lampColors[plan.lamp];
    return paint(drawLamp({ color, backdrop, view: plan.view }), 1200, 800);
  };
  for (const { slug, pictures } of products) {
    // Has to repeat the exact strings used when the rows were inserted, or the picture paths would
    // point to another revision.
    const revision = { id: steadyId(`revision ${slug}`), product_id: steadyId(`product ${slug}`) };
    for (const [id, plan] of Object.entries(pictures)) {
      const { content } = await draw(plan);
      services.storage.put(publishedPictures, publishedPicturePath(namePicture(revision, id)), content, 'image/webp');
      addUpload(services, slug, id, content);
    }
  }
}
