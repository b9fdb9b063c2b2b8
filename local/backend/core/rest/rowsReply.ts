import type { BackendRequest, Reply } from '../http/exchange.ts';
import { Refusal } from '../schema.ts';

interface RowsFound {
  status: number;
  rows: readonly unknown[];
  offset: number;
  total: number | undefined;
}

/** A list, or the one object if the client asked for exactly one. */
export function rowsReply(request: BackendRequest, { status, rows, offset, total }: RowsFound): Reply {
  const range = rows.length ? `${offset}-${offset + rows.length - 1}` : '*';
  const headers = { 'content-range': `${range}/${total ?? '*'}` };
  if (!request.headers.accept?.includes('application/vnd.pgrst.object+json')) return { status, body: rows, headers };
  if (rows.length === 1) return { status: status === 206 ? 200 : status, body: rows[0], headers };
  throw new Refusal(406, 'PGRST116', 'Cannot coerce the result to a single JSON object', {
    details: `The result contains ${rows.length} rows`,
  });
}
