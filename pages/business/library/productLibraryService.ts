import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { Field } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import { callInSession } from '../contract/callInSession.ts';
import { readPages } from '../contract/readPages.ts';
import {
  collectionPage,
  type ProductCollection,
  type ProductLibraryContext,
  type ProductLibraryTargetRef,
  type ProductLibraryWriteResult,
  productLibraryContext,
  productLibraryWriteResult,
  type SavedProduct,
  savedPage,
} from './libraryRecords.ts';

/** One change. Whatever lies in a collection is saved as well, and what is no longer saved lies in none. */
export type LibraryChange =
  | { readonly do: 'save'; readonly isSaved: boolean }
  | { readonly do: 'sort'; readonly collectionId: string; readonly isIn: boolean }
  /** With the product that the change is about, if there is one. */
  | { readonly do: 'create'; readonly name: string }
  | { readonly do: 'rename'; readonly collectionId: string; readonly name: string }
  | { readonly do: 'delete'; readonly collectionId: string };

export interface LibraryOverview extends ProductLibraryContext {
  readonly collections: readonly ProductCollection[];
}

export interface SavedProducts extends ProductLibraryContext {
  readonly items: readonly SavedProduct[];
  readonly hasMore: boolean;
}

const pageSize = 100;
const unreadable = failure('INVALID_RESPONSE', 'A reply about saved products could not be used.');
const findContext: Field<unknown> = reply => (isRecord(reply) && 'context' in reply ? reply.context : reply);

function describeChange(
  change: LibraryChange,
  target: ProductLibraryTargetRef | null,
): [procedure: string, args: object] {
  switch (change.do) {
    case 'save':
      return ['set_personal_product_saved_v1', { target_saved: change.isSaved }];
    case 'sort':
      return [
        'set_personal_product_collection_membership_v1',
        { target_collection_id: change.collectionId, target_present: change.isIn },
      ];
    case 'create':
      return [
        'create_personal_product_collection_v1',
        { target_name: change.name.trim(), target_add: target !== null, target_cover_media_id: null },
      ];
    case 'rename':
      return [
        'rename_personal_product_collection_v1',
        { target_collection_id: change.collectionId, target_name: change.name.trim() },
      ];
    default:
      return ['delete_personal_product_collection_v1', { target_collection_id: change.collectionId }];
  }
}

/** Whether an answer is about what was asked, and about nothing where nothing was. */
const isAbout = (target: ProductLibraryTargetRef | null, { target: found }: ProductLibraryContext): boolean =>
  target && found
    ? found.productId === target.productId.toLowerCase() &&
      found.requestedRevisionId === (target.revisionId?.toLowerCase() ?? null) &&
      found.requestedVariantId === (target.variantId?.toLowerCase() ?? null)
    : target === found;

/** Whether the product is saved after a change, where that follows from it. */
function leavesSaved(change: LibraryChange): boolean | undefined {
  if (change.do === 'save') return change.isSaved;
  return change.do === 'create' || (change.do === 'sort' && change.isIn) ? true : undefined;
}

/** Whether a receipt confirms this very change. Others may have come after one that counts from before. */
function confirms(
  change: LibraryChange,
  version: number,
  { context, replayed, affectedCollectionId }: ProductLibraryWriteResult,
): boolean {
  const { libraryVersion, target } = context;
  if (change.do === 'create' ? affectedCollectionId === null : affectedCollectionId !== collectionOf(change))
    return false;
  if (replayed) return libraryVersion > version;
  const isSaved = leavesSaved(change);
  return libraryVersion === version + 1 && (!target || isSaved === undefined || target.saved === isSaved);
}

const collectionOf = (change: LibraryChange): string | null => ('collectionId' in change ? change.collectionId : null);

/** The products that somebody keeps, for nobody else to see. A target is the product that a view is about. */
export function createProductLibraryService({ getClient }: Pick<ServiceBackend, 'getClient'>, now = serverClock.now) {
  async function call<Data extends { readonly context: ProductLibraryContext }>(
    procedure: string,
    target: ProductLibraryTargetRef | null,
    args: object,
    reply: Field<Data>,
  ): Promise<ServiceResult<Fresh<Data>>> {
    const answer = await callInSession(getClient, procedure, { target, ...args }, reply, {
      now,
      findSignature: findContext,
    });
    return answer.ok && !isAbout(target, answer.data.data.context) ? unreadable : answer;
  }

  return {
    /** What is known of one product, without the collections. */
    getContext: (target: ProductLibraryTargetRef) =>
      call('get_personal_product_library_context_v1', target, {}, (value, path) => ({
        context: productLibraryContext(value, path),
      })),

    /** With all collections. `selected` are those in which the target lies. */
    async listCollections(target: ProductLibraryTargetRef | null): Promise<ServiceResult<Fresh<LibraryOverview>>> {
      const answer = await readPages(Number.POSITIVE_INFINITY, cursor => {
        const page = { target_cursor: cursor, target_limit: pageSize };
        return call('list_personal_product_collections_v1', target, page, collectionPage);
      });
      if (!answer.ok) return answer;
      const { pages, last } = answer.data.data;
      const data = { ...last.context, collections: pages.flatMap(({ items }) => items) };
      return { ok: true, data: { data, until: answer.data.until } };
    },

    /** The newest first, of one collection or of all. */
    async listSaved(collectionId: string | null, wanted: number): Promise<ServiceResult<Fresh<SavedProducts>>> {
      const answer = await readPages(wanted, cursor => {
        const page = { target_collection_id: collectionId, target_cursor: cursor, target_limit: pageSize };
        return call('list_personal_saved_products_v1', null, page, savedPage);
      });
      if (!answer.ok) return answer;
      const { pages, last, hasMore } = answer.data.data;
      if (pages.some(page => page.collectionId !== collectionId)) return unreadable;
      const data = { ...last.context, items: pages.flatMap(({ items }) => items), hasMore };
      return { ok: true, data: { data, until: answer.data.until } };
    },

    /** Refused with `VERSION_CONFLICT` when the library isn't any more what the person has seen. */
    async change(
      target: ProductLibraryTargetRef | null,
      change: LibraryChange,
      version: number,
      requestId: string,
    ): Promise<ServiceResult<string | null>> {
      const [procedure, args] = describeChange(change, target);
      const request = { expected_library_version: version, target_request_id: requestId };
      const answer = await call(procedure, target, { ...args, ...request }, productLibraryWriteResult);
      if (!answer.ok) return answer;
      const receipt = answer.data.data;
      const isMeant = receipt.requestId === requestId && confirms(change, version, receipt);
      return isMeant ? { ok: true, data: receipt.affectedCollectionId } : unreadable;
    },
  };
}

export type ProductLibraryService = ReturnType<typeof createProductLibraryService>;

export const productLibraryService: ProductLibraryService = createProductLibraryService(serviceBackend);
