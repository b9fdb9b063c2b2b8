import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from './businessCalls.ts';

export interface Pages<Page> {
  readonly pages: readonly Page[];
  readonly hasMore: boolean;
}

/** Reads a list from its beginning, page after page, as many as are wanted. They all count until the first ends. */
export async function readPages<Page extends { readonly nextCursor: string | null }>(
  wanted: number,
  readPage: (cursor: string | null) => Promise<ServiceResult<Fresh<Page> | null>>,
): Promise<ServiceResult<Fresh<Pages<Page>> | null>> {
  const pages: Page[] = [];
  let until = Number.POSITIVE_INFINITY;
  let cursor: string | null = null;
  do {
    const answer: ServiceResult<Fresh<Page> | null> = await readPage(cursor);
    if (!answer.ok) return answer;
    if (!answer.data) return { ok: true, data: null };
    pages.push(answer.data.data);
    until = Math.min(until, answer.data.until);
    cursor = answer.data.data.nextCursor;
  } while (cursor !== null && pages.length < wanted);
  return { ok: true, data: { data: { pages, hasMore: cursor !== null }, until } };
}
