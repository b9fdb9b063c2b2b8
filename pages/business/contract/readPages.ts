import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from './businessCalls.ts';

export interface Pages<Page> {
  readonly pages: readonly Page[];
  /** What was read at the end tells best how things stand. */
  readonly last: Page;
  readonly hasMore: boolean;
}

interface Continued {
  readonly nextCursor: string | null;
}

/** After these a list has changed while it was read, and has no next page any more. */
const moved = ['STATE_CHANGED', 'INVALID_CURSOR'];

/**
 * Reads a list from its beginning, page after page, as many as are wanted. They all count until the first ends. When the
 * list changes meanwhile, it is read once more.
 */
export function readPages<Page extends Continued>(
  wanted: number,
  readPage: (cursor: string | null) => Promise<ServiceResult<Fresh<Page>>>,
): Promise<ServiceResult<Fresh<Pages<Page>>>>;
/** Null when a page says that there is no such list. */
export function readPages<Page extends Continued>(
  wanted: number,
  readPage: (cursor: string | null) => Promise<ServiceResult<Fresh<Page> | null>>,
): Promise<ServiceResult<Fresh<Pages<Page>> | null>>;
export async function readPages<Page extends Continued>(
  wanted: number,
  readPage: (cursor: string | null) => Promise<ServiceResult<Fresh<Page> | null>>,
): Promise<ServiceResult<Fresh<Pages<Page>> | null>> {
  const answer = await readOnce(wanted, readPage);
  return !answer.ok && moved.includes(answer.error.code) ? readOnce(wanted, readPage) : answer;
}

async function readOnce<Page extends Continued>(
  wanted: number,
  readPage: (cursor: string | null) => Promise<ServiceResult<Fresh<Page> | null>>,
): Promise<ServiceResult<Fresh<Pages<Page>> | null>> {
  const pages: Page[] = [];
  let last: Page;
  let until = Number.POSITIVE_INFINITY;
  let cursor: string | null = null;
  do {
    const answer: ServiceResult<Fresh<Page> | null> = await readPage(cursor);
    if (!answer.ok) return answer;
    if (!answer.data) return { ok: true, data: null };
    last = answer.data.data;
    pages.push(last);
    until = Math.min(until, answer.data.until);
    cursor = last.nextCursor;
  } while (cursor !== null && pages.length < wanted);
  return { ok: true, data: { data: { pages, last, hasMore: cursor !== null }, until } };
}
