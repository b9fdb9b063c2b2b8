import { agreedPart, isBeyond, markBeyond } from '../beyond.ts';
import type { Match, Page, Rows } from '../database.ts';
import { type Column, type Columns, type NewRow, Refusal, type Table } from '../schema.ts';
import { type Direction, type Key, RowSet, type StoredRow } from './rowSet.ts';
import { valueOrder } from './valueOrder.ts';

export interface Change {
  readonly rows: TableRows;
  readonly old: StoredRow | null;
  readonly new: StoredRow | null;
}

interface UniqueIndex {
  name: string;
  columns: string[];
  rows: Map<Key, StoredRow>;
}

/** One table's rows with their indexes. Every write goes through `record`, which puts it into the running transaction. */
export class TableRows implements Rows<Columns> {
  readonly table: Table;
  readonly primaryKey: string[];
  readonly #columns: [name: string, column: Column][];
  readonly #rows = new RowSet();
  readonly #indexes = new Map<string, Map<unknown, RowSet>>();
  readonly #unique: UniqueIndex[] = [];
  readonly #record: (change: Change) => void;

  constructor(table: Table, record: (change: Change) => void) {
    this.table = table;
    this.#record = record;
    this.#columns = Object.entries(table.columns);
    this.primaryKey = this.#columns.filter(([, column]) => column.traits.primary).map(([name]) => name);
    if (!this.primaryKey.length) throw new Error(`The table ${table.name} has no primary key.`);
    for (const [name, { traits }] of this.#columns) {
      if (traits.indexed) this.#indexes.set(name, new Map());
      if (traits.unique) this.#addUnique([name]);
    }
    for (const columns of table.rules.unique ?? []) this.#addUnique(columns);
  }

  #addUnique(columns: string[]): void {
    this.#unique.push({ name: `${this.table.name}_${columns.join('_')}_key`, columns, rows: new Map() });
  }

  get size(): number {
    return this.#rows.size;
  }

  keyOf(row: StoredRow): Key {
    return joinedKey(this.primaryKey, row);
  }

  get(key: Key): StoredRow | undefined {
    return this.#rows.get(key);
  }

  need(key: Key): StoredRow {
    const row = this.get(key);
    if (!row) throw new Error(`The table "${this.table.name}" has no row "${key}".`);
    return row;
  }

  find(match: Match<StoredRow>): StoredRow | undefined {
    for (const row of this.#matching(match)) return row;
    return undefined;
  }

  has(match: Match<StoredRow>): boolean {
    return this.find(match) !== undefined;
  }

  where(match: Match<StoredRow> = {}): StoredRow[] {
    return [...this.#matching(match)];
  }

  page(match: Partial<StoredRow>, { orderBy, descending = false, after, filter, limit }: Page<StoredRow>): StoredRow[] {
    const found: StoredRow[] = [];
    for (const row of this.candidates(match, this.direction(orderBy, descending, after))) {
      if (found.length >= limit) break;
      if (row[orderBy] === after || !isLike(row, match) || filter?.(row) === false) continue;
      found.push(row);
    }
    return found;
  }

  /** Nulls are where Postgres puts them unless told otherwise. */
  direction(column: string, descending: boolean, from?: unknown, nullsFirst = descending): Direction {
    const compare = valueOrder(this.table.columns[column]!, nullsFirst !== descending);
    return { column, compare, descending, nullsFirst, from };
  }

  /** Rows among which all those with these values are, and as few others as the indexes allow. */
  candidates(match: Partial<StoredRow>, direction?: Direction): Iterable<StoredRow> {
    for (const { columns, rows } of [{ columns: this.primaryKey, rows: this.#rows }, ...this.#unique]) {
      if (!columns.every(column => match[column] != null)) continue;
      const row = rows.get(joinedKey(columns, match));
      return row ? [row] : [];
    }
    let smallest = this.#rows;
    for (const [column, byValue] of this.#indexes) {
      if (match[column] == null) continue;
      const rows = byValue.get(match[column]);
      if (!rows) return [];
      if (rows.size < smallest.size) smallest = rows;
    }
    return direction ? smallest.inOrder(direction) : smallest.values();
  }

  *#matching(match: Match<StoredRow>): Generator<StoredRow> {
    if (typeof match === 'function') {
      for (const row of this.#rows.values()) if (match(row)) yield row;
    } else {
      for (const row of this.candidates(match)) if (isLike(row, match)) yield row;
    }
  }

  insert(given: NewRow<Columns>): StoredRow {
    return this.put(null, this.complete(given, null));
  }

  update(match: Match<StoredRow>, changes: Partial<StoredRow>): StoredRow[] {
    return this.where(match).map(row => this.put(row, this.complete(changes, row)));
  }

  upsert(given: NewRow<Columns>, on: string[] = this.primaryKey): StoredRow {
    const existing = this.sameValues(given, on) ?? null;
    return this.put(existing, this.complete(given, existing));
  }

  delete(match: Match<StoredRow>): StoredRow[] {
    const rows = this.where(match);
    for (const row of rows) {
      // Following references from the rows before may have changed or deleted this one.
      const current = this.get(this.keyOf(row));
      if (current) this.#record({ rows: this, old: current, new: null });
    }
    return rows;
  }

  /** The row that an upsert of `given` on these columns would meet. */
  sameValues(given: Partial<StoredRow>, on: string[]): StoredRow | undefined {
    if (on.some(column => given[column] == null)) return undefined;
    return this.find(Object.fromEntries(on.map(column => [column, this.table.columns[column]!.parse(given[column])])));
  }

  /** By the name that a client gives. */
  column(name: string): Column {
    const column = this.table.open[name];
    if (!column) throw new Refusal(400, '42703', `column ${this.table.name}.${name} does not exist`);
    return column;
  }

  /** A whole row out of what was given: the old row's values, or defaults, for the rest. */
  complete(
    given: Partial<StoredRow>,
    old: StoredRow | null,
    known: Columns = this.table.columns,
    me: string | null = null,
  ): StoredRow {
    const { name: table } = this.table;
    for (const name of Object.keys(given)) {
      if (known[name]) continue;
      throw new Refusal(400, 'PGRST204', `Could not find the '${name}' column of '${table}' in the schema cache`);
    }
    const isAgreed = this.table.open !== this.table.columns;
    const row: Record<string, unknown> = {};
    for (const [name, column] of this.#columns) {
      // Marked here alone: the column was agreed, but not that anybody fills it in.
      const isBonus = isAgreed && !column.traits.beyond && isBeyond(given, name);
      const value = isBonus ? undefined : given[name];
      if (value === undefined)
        row[name] = old ? old[name] : ((column.traits.own ? me : column.traits.makeDefault?.()) ?? null);
      else row[name] = value === null ? null : column.parse(value);
      if (row[name] === null && !column.traits.nullable) {
        const message = `null value in column "${name}" of relation "${table}" violates not-null constraint`;
        throw new Refusal(400, '23502', message);
      }
    }
    return row;
  }

  put(old: StoredRow | null, row: StoredRow): StoredRow {
    const holder = this.#rows.get(this.keyOf(row));
    if (holder && holder !== old) this.#refuseDuplicate(`${this.table.name}_pkey`, this.primaryKey, row);
    for (const { name, columns, rows } of this.#unique) {
      if (columns.some(column => row[column] === null)) continue;
      const other = rows.get(joinedKey(columns, row));
      if (other && other !== old) this.#refuseDuplicate(name, columns, row);
    }
    this.#record({ rows: this, old, new: this.seal(row) });
    return row;
  }

  /** Procedures that answer a whole row then leave out its columns beyond the agreement, too. */
  seal(row: StoredRow): StoredRow {
    if (this.table.open === this.table.columns) return Object.freeze(row);
    const extra = this.#columns.filter(([, { traits }]) => traits.beyond).map(([name]) => name);
    // Records keep no marks, neither in the log nor once a client has read them.
    const records = this.#columns
      .filter(([, { type }]) => type === 'jsonb')
      .map(([name]) => [name, agreedPart(row[name])]);
    return Object.freeze(markBeyond(Object.assign(row, Object.fromEntries(records)), extra));
  }

  #refuseDuplicate(constraint: string, columns: string[], row: StoredRow): never {
    throw new Refusal(409, '23505', `duplicate key value violates unique constraint "${constraint}"`, {
      details: `Key (${columns.join(', ')})=(${columns.map(column => row[column]).join(', ')}) already exists.`,
    });
  }

  /** The bare change, without checks: for writes, for undoing them, and for reading the log. */
  apply(old: StoredRow | null, row: StoredRow | null): void {
    const oldKey = old && this.keyOf(old);
    const key = row && this.keyOf(row);
    if (oldKey !== null && oldKey !== key) this.#rows.remove(oldKey);
    if (row && key !== null) this.#rows.put(key, row);
    for (const [column, byValue] of this.#indexes) {
      if (old && oldKey !== null && old[column] !== null && (oldKey !== key || old[column] !== row?.[column])) {
        const rows = byValue.get(old[column]);
        rows?.remove(oldKey);
        if (rows?.size === 0) byValue.delete(old[column]);
      }
      if (!row || key === null || row[column] === null) continue;
      const rows = byValue.get(row[column]) ?? new RowSet();
      byValue.set(row[column], rows);
      rows.put(key, row);
    }
    for (const { columns, rows } of this.#unique) {
      if (old && !columns.some(column => old[column] === null)) rows.delete(joinedKey(columns, old));
      if (row && !columns.some(column => row[column] === null)) rows.set(joinedKey(columns, row), row);
    }
  }
}

function joinedKey(columns: string[], row: Partial<StoredRow>): Key {
  return (columns.length === 1 ? row[columns[0]!] : columns.map(column => row[column]).join('\0')) as Key;
}

function isLike(row: StoredRow, match: Partial<StoredRow>): boolean {
  for (const column in match) if (row[column] !== match[column]) return false;
  return true;
}
