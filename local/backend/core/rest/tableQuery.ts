import type { StoredRow } from '../data/rowSet.ts';
import type { TableRows } from '../data/tableRows.ts';
import { valueOrder } from '../data/valueOrder.ts';
import { Refusal } from '../schema.ts';
import { splitList, unquote } from './queryText.ts';
import { type RowTest, readFilter } from './rowFilter.ts';

interface Ordering {
  column: string;
  descending: boolean;
  nullsFirst: boolean;
}

interface Found {
  rows: StoredRow[];
  /** Without `limit` and `offset`; only if it was asked for. */
  total: number | undefined;
}

const noFilters = new Set(['select', 'order', 'limit', 'offset', 'columns', 'on_conflict']);

/** The query part of a request for a table's rows. */
export class TableQuery {
  readonly offset: number;
  readonly hasFilter: boolean;
  readonly #rows: TableRows;
  readonly #limit: number;
  readonly #tests: RowTest[] = [];
  readonly #order: Ordering[];
  readonly #selected: string[] | undefined;
  /** What the filters say about single columns, as far as an index can use it. */
  readonly #equal: Record<string, unknown> = {};
  readonly #bounds: Record<string, unknown> = {};

  constructor(rows: TableRows, parameters: URLSearchParams, maxRows: number) {
    this.#rows = rows;
    this.#selected = readSelection(rows, parameters.get('select') ?? '*');
    this.#order = splitList(parameters.get('order') ?? '').map(text => readOrdering(rows, text));
    this.#limit = Math.min(Number(parameters.get('limit') ?? maxRows), maxRows);
    this.offset = Number(parameters.get('offset') ?? 0);
    for (const [name, text] of parameters) {
      if (noFilters.has(name)) continue;
      this.#tests.push(readFilter(rows, name, text));
      const [, operator, value] = /^(eq|[gl]te?)\.(.*)$/s.exec(text) ?? [];
      if (value !== undefined) this.#noteForIndex(name, operator!, rows.column(name).parse(value));
    }
    this.hasFilter = this.#tests.length > 0;
  }

  #noteForIndex(column: string, operator: string, value: unknown): void {
    if (operator === 'eq') this.#equal[column] = value;
    const first = this.#order[0];
    if (column === first?.column && operator.startsWith(first.descending ? 'l' : 'g')) this.#bounds[column] = value;
  }

  /** Filters see of a row what the reader does: they would tell the rest as well. */
  find(mayRead: (row: StoredRow) => boolean, isCounted: boolean, see = (row: StoredRow) => row): Found {
    const [first] = this.#order;
    const direction =
      first && this.#rows.direction(first.column, first.descending, this.#bounds[first.column], first.nullsFirst);
    const end = this.offset + this.#limit;
    const found: StoredRow[] = [];
    for (const row of this.#rows.candidates(this.#equal, direction)) {
      const isEnough = found.length >= end && !isCounted;
      // Rows that are equal in the first column may still change places because of the second.
      if (isEnough && (!first || row[first.column] !== found.at(-1)?.[first.column])) break;
      const seen = see(row);
      if (this.#tests.every(test => test(seen)) && mayRead(row)) found.push(seen);
    }
    if (first) found.sort(this.#comparison());
    return { rows: found.slice(this.offset, end), total: isCounted ? found.length : undefined };
  }

  project(rows: StoredRow[]): StoredRow[] {
    const columns = this.#selected;
    if (!columns) return rows;
    return rows.map(row => Object.fromEntries(columns.map(column => [column, row[column]])));
  }

  #comparison(): (one: StoredRow, other: StoredRow) => number {
    const orderings = this.#order.map(ordering => ({
      ...ordering,
      compare: valueOrder(this.#rows.column(ordering.column)),
    }));
    return (one, other) => {
      for (const { column, descending, nullsFirst, compare } of orderings) {
        const isOneNull = one[column] === null;
        if (isOneNull !== (other[column] === null)) return isOneNull === nullsFirst ? -1 : 1;
        const order = compare(one[column], other[column]);
        if (order) return descending ? -order : order;
      }
      return 0;
    };
  }
}

function readSelection(rows: TableRows, text: string): string[] | undefined {
  if (text === '*') return undefined;
  return splitList(text).flatMap(part => {
    if (part === '*') return Object.keys(rows.table.open);
    if (!/^"?\w+"?$/.test(part)) {
      throw new Refusal(400, 'PGRST100', `The local backend selects columns only, not "${part}".`);
    }
    const name = unquote(part);
    rows.column(name);
    return name;
  });
}

function readOrdering(rows: TableRows, text: string): Ordering {
  const [column = '', ...words] = text.split('.');
  rows.column(column);
  const descending = words.includes('desc');
  const nullsFirst = words.includes('nullsfirst') || (descending && !words.includes('nullslast'));
  return { column, descending, nullsFirst };
}
