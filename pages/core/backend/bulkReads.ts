import type { PostgrestError } from '@supabase/supabase-js';

interface Reply<Row> {
  data: Row[] | null;
  error: PostgrestError | null;
}

/** What could be read, and the first error if there was one. */
export interface BulkReply<Row> {
  rows: Row[];
  error: PostgrestError | null;
}

/** The ids travel in the address, of which gateways take 8 kB; each has 39 characters there. */
const idsPerRequest = 180;
const atOnce = 4;
/** The backend never answers more rows at once, and doesn't say so. */
const rowsPerPage = 1_000;

/** Reads what belongs to many ids. What fails takes nothing away from the rest. */
export async function readByIds<Row>(
  ids: readonly string[],
  read: (slice: string[]) => PromiseLike<Reply<Row>>,
): Promise<BulkReply<Row>> {
  const waiting = Array.from({ length: Math.ceil(ids.length / idsPerRequest) }, (_, slice) =>
    ids.slice(slice * idsPerRequest, (slice + 1) * idsPerRequest),
  );
  const found: BulkReply<Row> = { rows: [], error: null };
  const work = async () => {
    for (let slice = waiting.shift(); slice; slice = waiting.shift()) {
      const { data, error } = await read(slice);
      found.error ??= error;
      if (data) found.rows.push(...data);
    }
  };
  await Promise.all(Array.from({ length: atOnce }, work));
  return found;
}

/** Reads a whole table or list, however long. `read` needs an order in which no two rows are equal. */
export async function readAllRows<Row>(
  read: (from: number, to: number) => PromiseLike<Reply<Row>>,
): Promise<BulkReply<Row>> {
  const rows: Row[] = [];
  for (;;) {
    const { data, error } = await read(rows.length, rows.length + rowsPerPage - 1);
    if (data) rows.push(...data);
    if (error || (data?.length ?? 0) < rowsPerPage) return { rows, error };
  }
}
