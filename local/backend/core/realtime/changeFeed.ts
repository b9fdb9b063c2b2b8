import type { MemoryDatabase } from '../data/memoryDatabase.ts';
import type { StoredRow } from '../data/rowSet.ts';
import { seenRow } from '../data/seenRow.ts';
import type { Change, TableRows } from '../data/tableRows.ts';
import { type RowTest, readFilter } from '../rest/rowFilter.ts';
import { type Caller, Refusal } from '../schema.ts';
import type { ChangeFilter, Member } from './member.ts';

interface Subscription {
  id: number;
  member: Member;
  event: string;
  test: RowTest;
}

/** Tells subscribers of changed rows what their table's rules let them read. */
export class ChangeFeed {
  readonly #database: MemoryDatabase;
  readonly #subscriptions = new Map<TableRows, Set<Subscription>>();
  #lastId = 0;

  constructor(database: MemoryDatabase) {
    this.#database = database;
    database.onCommit.push(changes => this.#publish(changes));
  }

  /** Answers each filter as it came, since the client compares them. */
  subscribe(member: Member, filters: ChangeFilter[]): (ChangeFilter & { id: number })[] {
    const added = filters.map(filter => {
      const rows = this.#database.publicTable(filter.table ?? '');
      if (!rows) throw new Refusal(404, '42P01', `relation "${filter.table}" does not exist`);
      const id = ++this.#lastId;
      return { rows, filter, subscription: { id, member, event: filter.event, test: readChangeFilter(rows, filter) } };
    });
    return added.map(({ rows, filter, subscription }) => {
      this.#subscriptions.set(rows, (this.#subscriptions.get(rows) ?? new Set()).add(subscription));
      return { ...filter, id: subscription.id };
    });
  }

  unsubscribe(member: Member): void {
    for (const subscriptions of this.#subscriptions.values()) {
      for (const subscription of subscriptions) if (subscription.member === member) subscriptions.delete(subscription);
    }
  }

  #publish(changes: Change[]): void {
    for (const change of changes) {
      const subscriptions = this.#subscriptions.get(change.rows);
      if (subscriptions?.size) this.#send(change, subscriptions);
    }
  }

  #send({ rows, old, new: row }: Change, subscriptions: Iterable<Subscription>): void {
    const type = !old ? 'INSERT' : row ? 'UPDATE' : 'DELETE';
    // A person often has several windows open, and rules may look far.
    const readers = new Map<string | null, boolean>();
    const mayRead = (row: StoredRow, caller: Caller) => {
      const known = readers.get(caller.uid) ?? this.#mayRead(rows, row, caller);
      readers.set(caller.uid, known);
      return known;
    };
    const reached = new Map<Member, number[]>();
    for (const { id, member, event, test } of subscriptions) {
      if ((event !== '*' && event !== type) || Date.now() < member.hearsFrom) continue;
      // Of a deleted row everybody learns the key, and nothing else: rules can't look at the rest, and a filter that asks
      // for it lets nothing through.
      const seen = row ? seenRow(rows.table, row, member.caller, this.#database.db) : keyOf(rows, old!);
      if (!test(seen) || (row && !mayRead(row, member.caller))) continue;
      reached.set(member, [...(reached.get(member) ?? []), id]);
    }
    if (!reached.size) return;
    const data = {
      schema: 'public',
      table: rows.table.name,
      commit_timestamp: new Date().toISOString(),
      type,
      columns: Object.entries(rows.table.open).map(([name, column]) => ({ name, type: column.type })),
      ...(old && { old_record: Object.fromEntries(rows.primaryKey.map(column => [column, old[column]])) }),
      errors: null,
    };
    for (const [member, ids] of reached) {
      const record = row && { record: seenRow(rows.table, row, member.caller, this.#database.db) };
      member.send('postgres_changes', { ids, data: { ...data, ...record } });
    }
  }

  /** The change is made already, so a rule that fails over it keeps nobody from hearing of the next one. */
  #mayRead(rows: TableRows, row: StoredRow, caller: Caller): boolean {
    try {
      return rows.table.rules.read?.(row, caller, this.#database.db) ?? false;
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(`The read rule of ${rows.table.name} failed:`, error);
      return false;
    }
  }
}

/** The other columns count as unknown. */
const keyOf = ({ table, primaryKey }: TableRows, row: StoredRow): StoredRow =>
  Object.fromEntries(Object.keys(table.open).map(name => [name, primaryKey.includes(name) ? row[name] : null]));

function readChangeFilter(rows: TableRows, { filter }: ChangeFilter): RowTest {
  if (!filter) return () => true;
  const equals = filter.indexOf('=');
  return readFilter(rows, filter.slice(0, equals), filter.slice(equals + 1));
}
