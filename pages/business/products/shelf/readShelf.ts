import type { ServiceError, ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../../contract/businessCalls.ts';
import { productOwnerService } from '../productOwnerService.ts';
import type { ProductOwnerWorkspace } from '../productOwnerWorkspace.ts';

export interface ShelfItem {
  readonly productId: string;
  readonly label: string;
  /** Undefined when it couldn't be read: it is there all the same. */
  readonly product: ProductOwnerWorkspace | undefined;
}

interface ShelfWish {
  readonly organizationId: string;
  readonly query: string;
  readonly page: number;
}

interface Shelf {
  /** What the names hold that are listed. */
  readonly query: string;
  readonly items: readonly ShelfItem[];
  /** Why of some there is nothing but the name. */
  readonly unread: ServiceError | undefined;
  readonly hasMore: boolean;
  /** Of all pages. Undefined while the list goes on beyond what had to be read. */
  readonly total: number | undefined;
}

const pageSize = 8;
/** Products that are read at the same time. */
const mostAtOnce = 4;

/** The names come in long lists, and each product by itself: only those are read that are shown. */
export async function readShelf({ organizationId, query, page }: ShelfWish): Promise<ServiceResult<Fresh<Shelf>>> {
  const begin = page * pageSize;
  const names: { readonly productId: string; readonly label: string }[] = [];
  let cursor: string | null = null;
  let until = Number.POSITIVE_INFINITY;
  do {
    const answer: Awaited<ReturnType<typeof productOwnerService.listProducts>> = await productOwnerService.listProducts(
      {
        organizationId,
        query,
        cursor,
      },
    );
    if (!answer.ok) return answer;
    names.push(...answer.data.data.items);
    until = Math.min(until, answer.data.until);
    cursor = answer.data.data.nextCursor;
  } while (cursor !== null && names.length <= begin + pageSize);

  let unread: ServiceError | undefined;
  async function read({ productId, label }: (typeof names)[number]): Promise<ShelfItem> {
    const answer = await productOwnerService.getWorkspace(organizationId, productId);
    if (!answer.ok) {
      unread ??= answer.error;
      return { productId, label, product: undefined };
    }
    until = Math.min(until, answer.data.until);
    return { productId, label, product: answer.data.data };
  }
  const items: ShelfItem[] = [];
  for (let at = begin; at < begin + pageSize; at += mostAtOnce) {
    items.push(...(await Promise.all(names.slice(at, at + mostAtOnce).map(read))));
  }
  const total = cursor === null ? names.length : undefined;
  return { ok: true, data: { data: { query, items, unread, hasMore: names.length > begin + pageSize, total }, until } };
}
