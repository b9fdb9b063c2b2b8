import { readableList } from '#core/backend/forgivingFields.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import {
  exactRecord,
  id,
  instant,
  label,
  list,
  one,
  optional,
  record,
  text,
  type ValueOf,
  wholeNumber,
} from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createBusinessCalls, type Fresh } from '../contract/businessCalls.ts';
import { type BusinessRecord, businessRecord } from '../contract/businessRecord.ts';
import { nameState, publishedState } from '../contract/publishedState.ts';
import { readPages } from '../contract/readPages.ts';
import { lookFields, slug } from '../product/publishedProduct.ts';

export const catalogueItem = record({
  productId: id,
  organizationId: id,
  businessSlug: slug,
  slug,
  name: label(240),
  shortDescription: optional(text(500)),
  category: optional(record({ label: label(240) })),
  revision: record({ id }),
  defaultVariantId: optional(id),
  ...lookFields,
  publishedAt: optional(instant),
});

const category = record({ id, label: label(240), count: wholeNumber() });

const page = record({
  countryCode: optional(text(2)),
  selectedCategoryId: optional(id),
  pageSize: wholeNumber(1, 24),
  total: wholeNumber(),
  categories: list(category, 1_000),
  items: readableList(catalogueItem, 24),
  nextCursor: optional(text(2_048)),
});

const reply = exactRecord({
  kind: one('profile_taxonomy_catalog'),
  ...publishedState,
  catalog: record({ profile: businessRecord, catalog: page }),
});

export type CatalogueItem = ValueOf<typeof catalogueItem>;
type CatalogueCategory = ValueOf<typeof category>;

interface CataloguePage extends ValueOf<typeof page> {
  readonly profile: BusinessRecord;
  readonly madeFrom: string;
}

export interface Catalogue {
  readonly business: BusinessRecord;
  /** How many there are in all, of which some may not be loaded yet. */
  readonly total: number;
  readonly categories: readonly CatalogueCategory[];
  readonly items: readonly CatalogueItem[];
  readonly hasMore: boolean;
  /** How many pages that are. */
  readonly pages: number;
  /** The state of the business that it shows. */
  readonly madeFrom: string;
}

export interface CatalogueWish {
  readonly businessSlug: string;
  readonly categoryId: string | null;
  /** How many pages, from the first on. */
  readonly pages: number;
}

const pageSize = 12;
const unreadable = failure('INVALID_RESPONSE', 'A page of a catalogue is not the one that was asked for.');

/** Who a business is and what it offers, the newest first. */
export function createCatalogueService(backend: Pick<ServiceBackend, 'getClient'>, now?: () => number) {
  const { readPublic } = createBusinessCalls(backend, now);

  async function readPage(
    { businessSlug, categoryId }: CatalogueWish,
    cursor: string | null,
  ): Promise<ServiceResult<Fresh<CataloguePage> | null>> {
    const wanted = {
      target_business_slug: businessSlug.toLowerCase(),
      target_category_id: categoryId,
      target_country_code: null,
      target_cursor: cursor,
      target_limit: pageSize,
    };
    const answer = await readPublic(
      'get_public_business_profile_catalog_v3',
      wanted,
      'businessProfileTaxonomyPublic',
      reply,
    );
    if (!answer.ok) return answer;
    if (!answer.data) return { ok: true, data: null };
    const { catalog: found, ...state } = answer.data.data;
    const { profile, catalog } = found;
    const { items, total, nextCursor } = catalog;
    const isWanted =
      profile.slug === wanted.target_business_slug &&
      catalog.selectedCategoryId === categoryId &&
      catalog.countryCode === null &&
      catalog.pageSize === pageSize &&
      items.length <= pageSize &&
      items.every(one => one.businessSlug === profile.slug) &&
      (nextCursor === null || (items.length > 0 && total > items.length && nextCursor !== cursor));
    if (!isWanted) return unreadable;
    return { ok: true, data: { data: { ...catalog, profile, madeFrom: nameState(state) }, until: answer.data.until } };
  }

  return {
    /** Null for a business that nobody can see. */
    async getCatalog(wish: CatalogueWish): Promise<ServiceResult<Fresh<Catalogue> | null>> {
      const answer = await readPages(wish.pages, cursor => readPage(wish, cursor));
      if (!answer.ok) return answer;
      if (!answer.data) return { ok: true, data: null };
      const { pages, hasMore } = answer.data.data;
      const last = pages.at(-1);
      if (!last) return unreadable;
      const { profile: business, total, categories, madeFrom } = last;
      const items = new Map(pages.flatMap(page => page.items.map(one => [one.productId, one])));
      const data = { business, total, categories, items: [...items.values()], hasMore, pages: pages.length, madeFrom };
      return { ok: true, data: { data, until: answer.data.until } };
    },
  };
}

export type CatalogueService = ReturnType<typeof createCatalogueService>;

export const catalogueService: CatalogueService = createCatalogueService(serviceBackend);
