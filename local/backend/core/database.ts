import type { Columns, NewRow, RowOf, Table } from './schema.ts';

export type Match<Row> = Partial<Row> | ((row: Row) => boolean);

/** A page of an ordered list, read without looking at the rest of the table. */
export interface Page<Row> {
  orderBy: keyof Row & string;
  descending?: boolean;
  /** Only rows that come later in this order than this value. */
  after?: string | number | undefined;
  filter?(row: Row): boolean;
  limit: number;
}

export interface Rows<C extends Columns> {
  readonly size: number;
  /** By primary key; for a key of several columns use `find`. */
  get(key: string | number): RowOf<C> | undefined;
  /** For a row that has to be there: names the table and the key if it isn't. */
  need(key: string | number): RowOf<C>;
  find(match: Match<RowOf<C>>): RowOf<C> | undefined;
  has(match: Match<RowOf<C>>): boolean;
  /** In the order in which the rows were inserted. */
  where(match?: Match<RowOf<C>>): RowOf<C>[];
  page(match: Partial<RowOf<C>>, page: Page<RowOf<C>>): RowOf<C>[];
  insert(row: NewRow<C>): RowOf<C>;
  update(match: Match<RowOf<C>>, changes: Partial<RowOf<C>>): RowOf<C>[];
  /** Inserts, or updates the row with the same values in `on`, which is the primary key unless given. */
  upsert(row: NewRow<C>, on?: (keyof C & string)[]): RowOf<C>;
  delete(match: Match<RowOf<C>>): RowOf<C>[];
}

export interface Database {
  <C extends Columns>(table: Table<C>): Rows<C>;
  /** All or nothing, and synchronous so that nothing comes between. Procedures run in one; functions start their own. */
  transaction<Result>(work: () => Result): Result;
}
