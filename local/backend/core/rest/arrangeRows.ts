import type { StoredRow } from '../data/rowSet.ts';
import { Refusal } from '../schema.ts';
import { splitList } from './queryText.ts';

/** Orders the rows that a procedure answered, and keeps the columns that were asked for. */
export function arrangeRows(rows: readonly StoredRow[], query: URLSearchParams): readonly StoredRow[] {
  if ([...query.keys()].some(name => name !== 'select' && name !== 'order')) {
    throw new Refusal(400, 'PGRST100', 'The local backend does not filter the results of procedures.');
  }
  const columns = splitList(query.get('select') ?? '*');
  const order = splitList(query.get('order') ?? '').map(text => text.split('.') as [column: string, ...string[]]);
  const missing = [...columns, ...order.map(([column]) => column)].find(
    column => column !== '*' && rows[0] && !(column in rows[0]),
  );
  if (missing) throw new Refusal(400, '42703', `column "${missing}" does not exist`);
  const ordered = rows.toSorted((one, other) => {
    for (const [column, direction] of order) {
      const [first, second] = [String(one[column]), String(other[column])];
      if (first !== second) return first < second === (direction !== 'desc') ? -1 : 1;
    }
    return 0;
  });
  if (columns.includes('*')) return ordered;
  return ordered.map(row => Object.fromEntries(columns.map(column => [column, row[column]])));
}
