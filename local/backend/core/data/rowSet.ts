import type { CompareValues } from './valueOrder.ts';

export type StoredRow = Readonly<Record<string, unknown>>;
export type Key = string | number;

export interface Direction {
  column: string;
  compare: CompareValues;
  descending: boolean;
  nullsFirst: boolean;
  /** Start with the rows of this value. */
  from?: unknown;
}

/** Rows in the order of their insertion, and in any other order that has been asked for, which is then kept up to date. */
export class RowSet {
  readonly #rows = new Map<Key, StoredRow>();
  readonly #sorted = new Map<string, SortedRows>();

  get size(): number {
    return this.#rows.size;
  }

  get(key: Key): StoredRow | undefined {
    return this.#rows.get(key);
  }

  values(): Iterable<StoredRow> {
    return this.#rows.values();
  }

  put(key: Key, row: StoredRow): void {
    if (this.#sorted.size) this.#resort(key, row);
    this.#rows.set(key, row);
  }

  remove(key: Key): void {
    if (this.#sorted.size) this.#resort(key, undefined);
    this.#rows.delete(key);
  }

  #resort(key: Key, row: StoredRow | undefined): void {
    const old = this.#rows.get(key);
    for (const sorted of this.#sorted.values()) sorted.replace(old, row);
  }

  inOrder(direction: Direction): Iterable<StoredRow> {
    // Backwards, the nulls of an order that begins with them come last.
    const key = `${direction.column} ${direction.nullsFirst === direction.descending}`;
    let sorted = this.#sorted.get(key);
    if (!sorted) {
      sorted = new SortedRows(direction.column, direction.compare, this.#rows.values());
      this.#sorted.set(key, sorted);
    }
    return sorted.walk(direction);
  }
}

/** Rows of one value keep the order in which they came, so most additions and lookups happen at the end. */
class SortedRows {
  readonly #column: string;
  readonly #compare: CompareValues;
  readonly #list: StoredRow[];

  constructor(column: string, compare: CompareValues, rows: Iterable<StoredRow>) {
    this.#column = column;
    this.#compare = compare;
    this.#list = [...rows].sort((one, other) => compare(one[column], other[column]));
  }

  replace(old: StoredRow | undefined, row: StoredRow | undefined): void {
    const value = row?.[this.#column];
    if (old) {
      const position = this.#list.indexOf(old, this.#firstFrom(old[this.#column]));
      if (row && old[this.#column] === value) {
        this.#list[position] = row;
        return;
      }
      this.#list.splice(position, 1);
    }
    if (row) this.#list.splice(this.#firstBehind(value), 0, row);
  }

  *walk({ descending, from }: Direction): Generator<StoredRow> {
    if (descending) {
      const start = from === undefined ? this.#list.length : this.#firstBehind(from);
      for (let position = start - 1; position >= 0; position--) yield this.#list[position]!;
    } else {
      const start = from === undefined ? 0 : this.#firstFrom(from);
      for (let position = start; position < this.#list.length; position++) yield this.#list[position]!;
    }
  }

  #firstFrom(value: unknown): number {
    return this.#firstWhere(row => this.#compare(row[this.#column], value) >= 0);
  }

  #firstBehind(value: unknown): number {
    return this.#firstWhere(row => this.#compare(row[this.#column], value) > 0);
  }

  #firstWhere(isBeyond: (row: StoredRow) => boolean): number {
    let low = 0;
    let high = this.#list.length;
    while (low < high) {
      const middle = (low + high) >> 1;
      if (isBeyond(this.#list[middle]!)) high = middle;
      else low = middle + 1;
    }
    return low;
  }
}
