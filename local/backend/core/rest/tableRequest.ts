import type { StoredRow } from '../data/rowSet.ts';
import { seenRow } from '../data/seenRow.ts';
import type { TableRows } from '../data/tableRows.ts';
import type { Database } from '../database.ts';
import { type BackendRequest, jsonBody, type Reply } from '../http/exchange.ts';
import { type Caller, Refusal } from '../schema.ts';
import { splitList, unquote } from './queryText.ts';
import { rowsReply } from './rowsReply.ts';
import { TableQuery } from './tableQuery.ts';

/** As many as the hosted service gives at once, so that a client that forgets to read on is noticed. */
const maxRows = 1000;

/** Reads and writes of one table without a procedure: what the table's rules allow the caller, and no more. */
export class TableRequest {
  readonly #rows: TableRows;
  readonly #db: Database;
  readonly #caller: Caller;
  readonly #request: BackendRequest;
  readonly #query: TableQuery;
  readonly #wishes: string;

  constructor(rows: TableRows, db: Database, caller: Caller, request: BackendRequest) {
    this.#rows = rows;
    this.#db = db;
    this.#caller = caller;
    this.#request = request;
    this.#query = new TableQuery(rows, request.query, request.method === 'GET' ? maxRows : Number.POSITIVE_INFINITY);
    this.#wishes = String(request.headers.prefer ?? '');
  }

  answer(): Reply {
    switch (this.#request.method) {
      case 'GET':
      case 'HEAD':
        return this.#read();
      case 'POST':
        return this.#db.transaction(() => this.#written(201, this.#insert()));
      case 'PATCH':
        return this.#db.transaction(() => this.#written(200, this.#update()));
      case 'DELETE':
        return this.#db.transaction(() => this.#written(200, this.#delete()));
      default:
        throw new Refusal(405, 'PGRST117', `Unsupported HTTP method: ${this.#request.method}`);
    }
  }

  #may(action: 'read' | 'insert' | 'update' | 'delete', row: StoredRow): boolean {
    return this.#rows.table.rules[action]?.(row, this.#caller, this.#db) ?? false;
  }

  #see = (row: StoredRow): StoredRow => seenRow(this.#rows.table, row, this.#caller, this.#db);

  #read(): Reply {
    const isCounted = this.#wishes.includes('count=');
    const { rows, total } = this.#query.find(row => this.#may('read', row), isCounted, this.#see);
    return rowsReply(this.#request, {
      status: total !== undefined && rows.length < total ? 206 : 200,
      rows: this.#query.project(rows),
      offset: this.#query.offset,
      total,
    });
  }

  #written(status: number, rows: StoredRow[]): Reply {
    if (!this.#wishes.includes('return=representation')) return { status: status === 201 ? 201 : 204 };
    for (const row of rows) if (this.#request.method !== 'DELETE' && !this.#may('read', row)) this.#refuse();
    const seen = this.#query.project(rows.map(this.#see));
    return rowsReply(this.#request, { status, rows: seen, offset: 0, total: undefined });
  }

  #insert(): StoredRow[] {
    const body = jsonBody(this.#request) as StoredRow | StoredRow[];
    const resolution = /resolution=(merge|ignore)/.exec(this.#wishes)?.[1];
    const target = this.#request.query.get('on_conflict');
    const named = target ? splitList(target).map(unquote) : undefined;
    for (const name of named ?? []) this.#rows.column(name);
    const conflictColumns = named ?? this.#rows.primaryKey;
    const rows: StoredRow[] = Array.isArray(body) ? body : [body];
    return rows.flatMap<StoredRow>(given => {
      const existing = resolution && this.#rows.sameValues(given, conflictColumns);
      if (existing) return resolution === 'ignore' ? [] : this.#change(existing, given);
      const row = this.#rows.complete(given, null, this.#rows.table.open, this.#caller.uid);
      if (!this.#may('insert', row)) this.#refuse();
      return this.#rows.put(null, row);
    });
  }

  #change(old: StoredRow, changes: StoredRow): StoredRow {
    const row = this.#rows.complete(changes, old, this.#rows.table.open);
    if (!this.#may('update', old) || !this.#may('update', row)) this.#refuse();
    return this.#rows.put(old, row);
  }

  /** Rows that the caller may not change are passed over, as if they weren't there. */
  #update(): StoredRow[] {
    const renewed = Object.entries(this.#rows.table.columns).flatMap(([name, { traits }]) =>
      traits.renewed ? [[name, traits.makeDefault?.()]] : [],
    );
    const changes = { ...Object.fromEntries(renewed), ...(jsonBody(this.#request) as StoredRow) };
    return this.#targets('update').map(row => this.#change(row, changes));
  }

  #delete(): StoredRow[] {
    const targets = this.#targets('delete');
    for (const row of targets) this.#rows.delete(Object.fromEntries(this.#rows.primaryKey.map(key => [key, row[key]])));
    return targets;
  }

  #targets(action: 'update' | 'delete'): StoredRow[] {
    if (!this.#query.hasFilter) throw new Refusal(400, '21000', `${action.toUpperCase()} requires a WHERE clause`);
    return this.#query.find(row => this.#may('read', row) && this.#may(action, row), false).rows;
  }

  #refuse(): never {
    const message = `new row violates row-level security policy for table "${this.#rows.table.name}"`;
    throw new Refusal(this.#caller.uid ? 403 : 401, '42501', message);
  }
}
