import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { settleOnce } from '#core/backend/settle.ts';
import { isSame } from '#core/values/isSame.ts';
import {
  digest,
  exactRecord,
  flag,
  id,
  instant,
  label,
  list,
  one,
  optional,
  text,
  type ValueOf,
  written,
} from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import { createPersonCalls } from '../contract/createPersonCalls.ts';
import type { ProductCore } from './productCore.ts';
import { type ProductOwnerWorkspace, productOwnerWorkspace } from './productOwnerWorkspace.ts';
import type { StructuredProductDetails } from './structuredProductDetails.ts';

const count = written('a count', value => /^[1-9]\d{0,18}$/.test(value));
const operations = ['create', 'save_core', 'save_structured', 'submit', 'publish'] as const;

const receipt = exactRecord({
  kind: one('product_owner_result'),
  applied: exactRecord({
    requestId: id,
    organizationId: id,
    productId: id,
    operation: one(...operations),
    createdAt: instant,
    draftVersion: count,
    revision: optional(exactRecord({ revisionId: id, revisionNumber: count, snapshotHash: digest })),
    publicationVersion: optional(count),
  }),
  current: productOwnerWorkspace,
});

const page = exactRecord({
  kind: one('products'),
  organizationId: id,
  query: text(160),
  items: list(exactRecord({ productId: id, label: label(240) }), 50),
  hasMore: flag,
  nextCursor: optional(digest),
});

export type ProductCommand =
  | { readonly kind: 'core'; readonly patch: Partial<ProductCore> }
  | { readonly kind: 'structured'; readonly structured: StructuredProductDetails };

export interface ProductWish {
  readonly organizationId: string;
  readonly query: string;
  readonly cursor: string | null;
}

const pageSize = 50;
/** In letters. */
const longestQuery = 80;
type Applied = ValueOf<typeof receipt>['applied'];

const unreadable = failure('INVALID_RESPONSE', 'A reply about an own product is not the one that was asked for.');

/**
 * Products as their business writes them. A draft is changed, handed in, looked at by the service's operators, and then
 * published. Every change carries the version that the person saw, and an id by which it is done only once.
 */
export function createProductOwnerService(backend: Pick<ServiceBackend, 'getClient'>, now?: () => number) {
  const products = createPersonCalls(backend, 'businessProductOwner', now);
  const names = createPersonCalls(backend, 'businessCategoryOwnerDiscovery', now);

  async function change(
    procedure: string,
    operation: (typeof operations)[number],
    args: {
      readonly target_organization_id: string;
      readonly target_product_id?: string;
      readonly [field: string]: unknown;
    },
    requestId: string,
    /** Whether the very draft or revision was changed that the person saw. */
    isExact: (applied: Applied) => boolean,
  ): Promise<ServiceResult<ProductOwnerWorkspace>> {
    const wanted = { ...args, target_request_id: requestId };
    const answer = await products.change(procedure, wanted, receipt);
    if (!answer.ok) return answer;
    const { applied, current } = answer.data;
    const isWanted =
      applied.requestId === requestId &&
      applied.operation === operation &&
      applied.organizationId === args.target_organization_id &&
      applied.productId === (args.target_product_id ?? current.productId) &&
      current.productId === applied.productId &&
      isExact(applied);
    return isWanted ? { ok: true, data: current } : unreadable;
  }

  const named = ({ organizationId, productId }: ProductOwnerWorkspace) => ({
    target_organization_id: organizationId,
    target_product_id: productId,
  });
  const seen = (product: ProductOwnerWorkspace) => ({
    ...named(product),
    target_expected_draft_version: product.draft.version,
  });

  /** Some of the products of a business, whether or not others see them. */
  async function listProducts({ organizationId, query, cursor }: ProductWish) {
    const wanted = { target_organization_id: organizationId, target_query: query, target_cursor: cursor };
    const answer = await names.read('list_business_category_products_v1', { ...wanted, target_limit: pageSize }, page);
    return answer.ok && answer.data.data.organizationId !== organizationId ? unreadable : answer;
  }

  async function getWorkspace(
    organizationId: string,
    productId: string,
  ): Promise<ServiceResult<Fresh<ProductOwnerWorkspace>>> {
    const wanted = { target_organization_id: organizationId, target_product_id: productId };
    const answer = await products.read('get_business_product_owner_workspace_v1', wanted, productOwnerWorkspace);
    return answer.ok && answer.data.data.productId !== productId ? unreadable : answer;
  }

  /** The product that says just this. */
  async function findTwin(organizationId: string, core: ProductCore): Promise<ProductOwnerWorkspace | undefined> {
    const query = [...core.name].slice(0, longestQuery).join('').trim();
    const named = await listProducts({ organizationId, query, cursor: null });
    for (const { productId, label } of named.ok ? named.data.data.items : []) {
      const product = label === core.name ? await getWorkspace(organizationId, productId) : undefined;
      if (product?.ok && isSame(product.data.data.draft.fields, core)) return product.data.data;
    }
    return undefined;
  }

  return {
    listProducts,
    getWorkspace,

    async createDraft(organizationId: string, core: ProductCore, requestId: string) {
      const answer = await change(
        'create_business_product_owner_draft_v1',
        'create',
        { target_organization_id: organizationId, target_initial_fields: core },
        requestId,
        ({ draftVersion }) => draftVersion === '1',
      );
      // Whoever never heard that it was made, and tries again after a restart, finds its address taken by itself.
      const isTaken = !answer.ok && answer.error.code === 'SLUG_CONFLICT';
      return isTaken ? settleOnce(answer, () => findTwin(organizationId, core)) : answer;
    },

    saveDraft: (product: ProductOwnerWorkspace, command: ProductCommand, requestId: string) =>
      change(
        'save_business_product_owner_draft_v1',
        `save_${command.kind}`,
        { ...seen(product), target_command: command },
        requestId,
        ({ draftVersion }) => BigInt(draftVersion) === BigInt(product.draft.version) + 1n,
      ),

    /** Hands the draft in, as it is now. */
    submitRevision: (product: ProductOwnerWorkspace, requestId: string) =>
      change(
        'submit_business_product_owner_revision_v1',
        'submit',
        seen(product),
        requestId,
        ({ draftVersion }) => draftVersion === product.draft.version,
      ),

    /** Shows everybody what was approved, unless somebody has published another revision meanwhile. */
    publishRevision: (product: ProductOwnerWorkspace, requestId: string) =>
      change(
        'publish_business_product_owner_revision_v1',
        'publish',
        {
          ...named(product),
          target_revision_id: product.latestRevision?.revisionId,
          expected_snapshot_hash: product.latestRevision?.snapshotHash,
          target_expected_published_revision_id: product.publication?.revisionId ?? null,
        },
        requestId,
        ({ revision }) =>
          revision?.revisionId === product.latestRevision?.revisionId &&
          revision?.snapshotHash === product.latestRevision?.snapshotHash,
      ),
  };
}

export const productOwnerService = createProductOwnerService(serviceBackend);
