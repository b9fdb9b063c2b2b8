import { otherWord } from '../beyond.ts';
import type { Database } from '../database.ts';
import type { Caller, Table } from '../schema.ts';
import type { StoredRow } from './rowSet.ts';

/** A row as somebody gets it who may read it: what its table hides from them is null. */
export function seenRow({ columns, open, rules }: Table, row: StoredRow, caller: Caller, db: Database): StoredRow {
  const hidden = rules.hidden?.(row, caller, db) ?? [];
  if (!hidden.length && open === columns) return row;
  const see = (name: string) =>
    open !== columns && columns[name]!.isBeyond(row[name]) ? otherWord : (row[name] ?? null);
  return Object.fromEntries(Object.keys(open).map(name => [name, hidden.includes(name) ? null : see(name)]));
}
