import {
  type CategoryChange,
  longestLabel,
  mostCategories,
  mostProducts,
} from '#business/categories/categoryRecords.ts';
import { slug } from '#business/product/publishedProduct.ts';
import { type Field, label, list } from '#core/values/replyFields.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { readGiven } from '../../core/readGiven.ts';
import { fail, json, text, uuid } from '../../core/schema.ts';
import { business_category_drafts, type Categories, draftCategories, findPublication } from './categories.ts';
import { admitEditor, ofBusiness } from './productDrafts.ts';
import { business_products } from './products.ts';
import { answerPerson } from './replies.ts';
import { writeOnce } from './writeOnce.ts';

const source = 'businessCategory';

/** The products that everybody finds in a category, also those that the draft has taken out of it. */
const publishedIn = (db: Database, organization_id: string, categoryId: string) =>
  findPublication(db, organization_id)?.categories.find(one => one.categoryId === categoryId)?.productIds ?? [];

export const get_business_category_workspace_v1 = rpc(ofBusiness, (ctx, args) => {
  admitEditor(ctx, args);
  const { target_organization_id: organizationId } = args;
  const { version, categories } = draftCategories(ctx.db, organizationId);
  return answerPerson(ctx, source, {
    organizationId,
    version: String(version),
    slots: Array.from({ length: mostCategories }, (_, index) => ({
      slotNumber: index + 1,
      currentCategoryId: categories.find(({ slotNumber }) => slotNumber === index + 1)?.categoryId ?? null,
    })),
    categories: categories.map(({ categoryId, label, slug, productIds: draftProductIds }) => {
      const publishedProductIds = publishedIn(ctx.db, organizationId, categoryId);
      const assignedTotal = new Set([...draftProductIds, ...publishedProductIds]).size;
      return { categoryId, label, slug, draftProductIds, publishedProductIds, assignedTotal };
    }),
  });
});

const read = <Value>(field: Field<Value>, value: unknown): Value => readGiven(field, value) ?? fail('VALIDATION_ERROR');

function arrange(db: Database, organization_id: string, all: Categories, change: CategoryChange): Categories {
  const find = (categoryId: string) => all.find(one => one.categoryId === categoryId) ?? fail('VALIDATION_ERROR');
  const replace = (next: Categories[number]) => all.map(one => (one.categoryId === next.categoryId ? next : one));

  /** Each category has a name, and an address of its own. */
  function nameOf(given: { readonly label: string; readonly slug: string }, categoryId: string) {
    const named = { label: read(label(longestLabel), given.label), slug: read(slug, given.slug) };
    const isTaken = all.some(one => one.slug === named.slug && one.categoryId !== categoryId);
    return isTaken || named.label !== named.label.trim() ? fail('VALIDATION_ERROR') : named;
  }
  switch (change.kind) {
    case 'create_category': {
      const { slotNumber, newCategoryId: categoryId } = change;
      const isSlot = Number.isInteger(slotNumber) && slotNumber >= 1 && slotNumber <= mostCategories;
      if (!isSlot || all.some(one => one.categoryId === categoryId)) fail('VALIDATION_ERROR');
      if (all.some(one => one.slotNumber === slotNumber)) fail('CATEGORY_SLOT_OCCUPIED');
      return [
        ...all,
        { categoryId: uuid.parse(categoryId), slotNumber, ...nameOf(change, categoryId), productIds: [] },
      ];
    }
    case 'update_category':
      return replace({ ...find(change.categoryId), ...nameOf(change, change.categoryId) });
    case 'archive_category':
      return all.filter(one => one !== find(change.categoryId));
    case 'order_categories': {
      const wanted = read(
        list(value => find(String(value)), mostCategories),
        change.categoryIds,
      );
      return new Set(wanted).size === all.length ? wanted : fail('VALIDATION_ERROR');
    }
    case 'unassign_product': {
      const category = find(change.categoryId);
      return replace({ ...category, productIds: category.productIds.filter(id => id !== change.productId) });
    }
    case 'assign_product': {
      const { productId, categoryId } = change;
      const category = find(categoryId);
      const isOwn = db(business_products).has({ id: productId, organization_id });
      if (!isOwn || all.some(({ productIds }) => productIds.includes(productId))) fail('VALIDATION_ERROR');
      const productIds = [...category.productIds, productId].sort();
      const taken = new Set([...productIds, ...publishedIn(db, organization_id, categoryId)]);
      return taken.size > mostProducts ? fail('CATEGORY_CAPACITY_EXCEEDED') : replace({ ...category, productIds });
    }
    default:
      return fail('VALIDATION_ERROR');
  }
}

/** Only what the page has seen is changed: whoever was faster isn't overwritten. */
export const save_business_category_draft_v1 = rpc(
  {
    ...ofBusiness,
    target_expected_version: text,
    target_request_id: uuid,
    target_changes: json<readonly CategoryChange[]>(),
  },
  (ctx, args) => {
    admitEditor(ctx, args);
    const { db } = ctx;
    const { target_organization_id: organization_id, target_changes: changes, target_request_id: requestId } = args;
    const applied = writeOnce(ctx, args, () => {
      const draft = draftCategories(db, organization_id);
      if (args.target_expected_version !== String(draft.version)) fail('VERSION_CONFLICT', '40001');
      if (!Array.isArray(changes) || !changes.length) fail('VALIDATION_ERROR');
      const categories = changes.reduce<Categories>(
        (all, change) => arrange(db, organization_id, all, change),
        draft.categories,
      );
      const version = draft.version + 1;
      db(business_category_drafts).upsert({ organization_id, version, categories });
      const createdCategoryIds = changes.flatMap(one => (one.kind === 'create_category' ? one.newCategoryId : []));
      return { organizationId: organization_id, requestId, appliedVersion: String(version), createdCategoryIds };
    });
    const currentWorkspaceVersion = String(draftCategories(db, organization_id).version);
    return answerPerson(ctx, source, { ...applied, currentWorkspaceVersion });
  },
);
