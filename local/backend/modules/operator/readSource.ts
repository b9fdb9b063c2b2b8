import type { Database } from '../../core/database.ts';
import type { Caller } from '../../core/schema.ts';
import { madeForOperator, type OperatorPermission } from './operators.ts';

export interface ReadItem {
  readonly id: string;
  readonly label: string;
  readonly detail: string;
  readonly status: string;
  readonly createdAt: string;
}

/** One of the lists that operators read, and the right that it takes. */
export interface ReadSource {
  readonly permission: OperatorPermission;
  /** In any order. */
  items(db: Database, reader: string): readonly ReadItem[];
  count(db: Database, reader: string): Readonly<Record<string, number>>;
  /** All that is known of one of them. */
  describe?(db: Database, reader: string, id: string): object | undefined;
}

/** How procedures answer that read for a list. */
export const answerRead = <Data>(caller: Pick<Caller, 'me' | 'session'>, source: string, data: Data) => ({
  schemaVersion: 2,
  ...madeForOperator(caller),
  source,
  data,
});
