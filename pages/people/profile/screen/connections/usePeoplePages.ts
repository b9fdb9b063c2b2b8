import { useRef, useState } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { FriendPerson } from '../../../relations/friendState.ts';
import { connectionsPage } from '../../profileScreenService.ts';

const searchPause = 220;

interface People<Row> {
  readonly rows: readonly Row[];
  readonly hasMore: boolean;
}

export interface PeoplePages<Row> {
  readonly people: Loaded<People<Row>>;
  readonly isReadingMore: boolean;
  readMore(): Promise<void>;
  /** For what was done with somebody: everybody else stays where they are. */
  change(userId: string, next: (row: Row) => Row | undefined): void;
}

type ReadPage<Row> = (after?: string) => Promise<ServiceResult<readonly Row[]>>;

/** A long list of people, a page at a time. Read again, it is as long as it was. */
export function usePeoplePages<Row extends FriendPerson>(
  key: string,
  readPage: ReadPage<Row>,
  search?: string,
): PeoplePages<Row> {
  const shown = useRef({ search, pages: 1 });
  const [isReadingMore, setReadingMore] = useState(false);
  const people = useLoaded(
    key,
    () => {
      if (shown.current.search !== search) shown.current = { search, pages: 1 };
      return readPages(readPage, shown.current.pages);
    },
    search,
    searchPause,
  );
  const last = people.state === 'there' ? people.data.rows.at(-1)?.userId : undefined;
  return {
    people,
    isReadingMore,
    async readMore() {
      setReadingMore(true);
      const next = await readPages(readPage, 1, last);
      setReadingMore(false);
      if (!next.ok) return pushFailure(next.error);
      people.update(({ rows, hasMore }) => {
        // Another search may have answered meanwhile.
        if (rows.at(-1)?.userId !== last) return { rows, hasMore };
        shown.current.pages += 1;
        return { rows: [...rows, ...next.data.rows], hasMore: next.data.hasMore };
      });
    },
    change: (userId, next) =>
      people.update(({ rows, hasMore }) => ({
        rows: rows.flatMap(row => (row.userId === userId ? (next(row) ?? []) : row)),
        hasMore,
      })),
  };
}

async function readPages<Row extends FriendPerson>(
  readPage: ReadPage<Row>,
  count: number,
  after?: string,
): Promise<ServiceResult<People<Row>>> {
  const rows: Row[] = [];
  let hasMore = true;
  for (let page = 0; page < count && hasMore; page += 1) {
    const answer = await readPage(rows.at(-1)?.userId ?? after);
    if (!answer.ok) return answer;
    rows.push(...answer.data);
    hasMore = answer.data.length === connectionsPage;
  }
  return { ok: true, data: { rows, hasMore } };
}
