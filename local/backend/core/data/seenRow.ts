import type { Database } from '../database.ts';
import type { Caller, Table } from '../schema.ts';
import type { StoredRow } from './rowSet.ts';

/** A row as somebody gets it who may read it: what its table hides from them is null. */
export function seenRow({ rules }: Table, row: StoredRow, caller: Caller, db: Database): StoredRow {
  const hidden = rules.hidden?.(row, caller, db) ?? [];
  return hidden.length ? { ...row, ...Object.fromEntries(hidden.map(column => [column, null])) } : row;
}
