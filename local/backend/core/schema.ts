import type { ExtraFields } from './beyond.ts';
import type { Database } from './database.ts';

/** A refusal in the words of the hosted service: `code` is one of Postgres, of the REST layer or of our own. */
export class Refusal extends Error {
  readonly status: number;
  readonly code: string;
  readonly details: string | null;
  readonly hint: string | null;
  /** This refusal was agreed, but not its word, though it stands for others: see `agreedRefusals.ts`. */
  readonly isBeyond: boolean;

  constructor(
    status: number,
    code: string,
    message: string,
    { details = null, hint = null, isBeyond = false }: Partial<Pick<Refusal, 'details' | 'hint' | 'isBeyond'>> = {},
  ) {
    super(message);
    this.status = status;
    this.code = code;
    this.details = details;
    this.hint = hint;
    this.isBeyond = isBeyond;
  }
}

const statusByCode: [RegExp, number][] = [
  [/^2350[35]/, 409],
  [/^42501/, 403],
  [/^42(883|P01)/, 404],
  [/^(08|53)/, 503],
  [/^(09|25|38|39|40|54|55|57|58|XX)/, 500],
];

/** What `raise exception 'MESSAGE' using errcode = 'CODE'` does in SQL: undoes the procedure and refuses the request. */
export function fail(
  message: string,
  code = 'P0001',
  more?: { details?: string; hint?: string; isBeyond?: true },
): never {
  const status = statusByCode.find(([codes]) => codes.test(code))?.[1] ?? 400;
  throw new Refusal(status, code, message, more);
}

/** What becomes of a row when the row it refers to is deleted; without an action that deletion is refused. */
export type DeleteAction = 'cascade' | 'set null';

interface Traits<Value> {
  nullable?: true;
  primary?: true;
  unique?: true;
  indexed?: true;
  references?: { table: string; onDelete: DeleteAction | undefined };
  makeDefault?: () => Value;
  renewed?: true;
  beyond?: true;
  extra?: readonly (Value | RegExp)[];
  extraFields?: ExtraFields;
  own?: true;
}

/** One declaration serves the run time (defaults, checks, reading of texts) and the types. */
export class Column<Value = unknown, Optional extends boolean = boolean> {
  /** The SQL type's name, as subscribers are told it. */
  readonly type: string;
  readonly parse: (value: unknown) => Value;
  readonly traits: Traits<Value>;

  constructor(type: string, parse: (value: unknown) => Value, traits: Traits<Value> = {}) {
    this.type = type;
    this.parse = parse;
    this.traits = traits;
  }

  /** May be left out of a new row or a call. */
  get optional(): Optional {
    return (this.traits.nullable === true || this.traits.makeDefault !== undefined) as Optional;
  }

  get null(): Column<Value | null, true> {
    return new Column<Value | null, true>(this.type, this.parse, { ...this.traits, nullable: true });
  }

  /** Several primary columns of one table form its key together. */
  get pk(): Column<Value, Optional> {
    return this.#with({ primary: true });
  }

  get unique(): Column<Value, Optional> {
    return this.#with({ unique: true });
  }

  /** Finding rows by this column stays quick however large the table is. */
  get index(): Column<Value, Optional> {
    return this.#with({ indexed: true });
  }

  /** Somebody who writes a new row without it means themselves. */
  get own(): Column<Value, Optional> {
    return this.#with({ own: true });
  }

  /** Takes its default again whenever a client changes the row and doesn't name it. */
  get renewed(): Column<Value, Optional> {
    return this.#with({ renewed: true });
  }

  /** Not part of what was agreed with the hosted backend, which may lack it: see `beyond.ts`. */
  get beyond(): Column<Value, Optional> {
    return this.#with({ beyond: true });
  }

  /** The column or argument was agreed, but not that it may be one of these, or have one of these forms. */
  beyondAs(...extra: (Value | RegExp)[]): Column<Value, Optional> {
    return this.#with({ extra });
  }

  isBeyond(value: unknown): boolean {
    const { extra = [] } = this.traits;
    return extra.some(one => (one instanceof RegExp ? typeof value === 'string' && one.test(value) : one === value));
  }

  /** The record was agreed, but not that it may have these fields, or that they may hold these words. */
  beyondIn(extraFields: ExtraFields): Column<Value, Optional> {
    return this.#with({ extraFields });
  }

  refs(table: string, onDelete?: DeleteAction): Column<Value, Optional> {
    return this.#with({ indexed: true, references: { table, onDelete } });
  }

  default(value: Value | (() => Value)): Column<Value, true> {
    const makeDefault = typeof value === 'function' ? (value as () => Value) : () => value;
    return new Column<Value, true>(this.type, this.parse, { ...this.traits, makeDefault });
  }

  #with(traits: Traits<Value>): Column<Value, Optional> {
    return new Column<Value, Optional>(this.type, this.parse, { ...this.traits, ...traits });
  }
}

function unreadable(type: string, value: unknown): never {
  throw new Refusal(400, '22P02', `invalid input syntax for type ${type}: "${value}"`);
}

function column<Value>(type: string, parse: (value: unknown) => Value): Column<Value, false> {
  return new Column<Value, false>(type, parse);
}

let lastMicrosecond = 0;

/**
 * Never the same twice, so that rows of one millisecond keep their order. One form everywhere: text order is time order.
 * A clock that was set back is followed all the same: what ends after a while would otherwise be over at once.
 */
export function currentTime(): string {
  const clock = Date.now() * 1000;
  const next = lastMicrosecond + 1;
  lastMicrosecond = next > clock && next < clock + 1_000_000 ? next : clock;
  const milliseconds = new Date(lastMicrosecond / 1000).toISOString().slice(0, -1);
  return `${milliseconds}${String(lastMicrosecond % 1000).padStart(3, '0')}+00:00`;
}

const uuidForm = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;
const storedTime = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{6}\+00:00$/;

export const uuid = column('uuid', value =>
  typeof value === 'string' && uuidForm.test(value) ? value.toLowerCase() : unreadable('uuid', value),
);
export const id = uuid.default(() => crypto.randomUUID()).pk;

export const text = column('text', value =>
  typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value),
);

function toNumber(value: unknown): unknown {
  return typeof value === 'string' && value.trim() ? Number(value) : value;
}
export const int = column('int8', value => {
  const number = toNumber(value);
  return Number.isSafeInteger(number) ? (number as number) : unreadable('bigint', value);
});

export const bool = column('bool', value => {
  if (typeof value === 'boolean') return value;
  if (value === 'true' || value === 't') return true;
  return value === 'false' || value === 'f' ? false : unreadable('boolean', value);
});

export const time = column('timestamptz', value => {
  if (typeof value === 'string' && storedTime.test(value)) return value;
  const date = value instanceof Date ? value : new Date(typeof value === 'string' ? value : Number.NaN);
  if (Number.isNaN(date.getTime())) return unreadable('timestamp with time zone', value);
  const microseconds = /\.\d{3}(\d{1,3})/.exec(String(value))?.[1]?.padEnd(3, '0') ?? '000';
  return date.toISOString().replace('Z', `${microseconds}+00:00`);
});
export const now = time.default(currentTime);
/** When a client has last changed the row. */
export const changed = now.renewed;

export function json<Value>(): Column<Value, false> {
  return column('jsonb', value => value as Value);
}

export function list<Value>(item: Column<Value>): Column<Value[], false> {
  return column(`_${item.type}`, value => {
    const items = typeof value === 'string' ? readArrayLiteral(value) : value;
    return Array.isArray(items) ? items.map(item.parse) : unreadable(`${item.type}[]`, value);
  });
}

/** Postgres writes arrays as `{one,"two, three"}`. */
function readArrayLiteral(literal: string): string[] {
  const items = literal.slice(1, -1).match(/"(?:[^"\\]|\\.)*"|[^,]+/g) ?? [];
  return items.map(item => (item.startsWith('"') ? item.slice(1, -1).replace(/\\(.)/g, '$1') : item));
}

export function oneOf<const Word extends string>(...words: Word[]): Column<Word, false> {
  return column('text', value => {
    if (!words.includes(value as Word)) fail(`value "${value}" is none of ${words.join(', ')}`, '23514');
    return value as Word;
  });
}

/** A text that the table takes in this form only. */
export function formed(form: RegExp): Column<string, false> {
  return column('text', value => {
    const written = text.parse(value);
    return form.test(written) ? written : fail(`value "${written.slice(0, 40)}" is not allowed here`, '23514');
  });
}

export type Columns = Record<string, Column>;
export type RowOf<C extends Columns> = { readonly [Name in keyof C]: ReturnType<C[Name]['parse']> };
type RequiredNames<C extends Columns> = {
  [Name in keyof C]: C[Name]['optional'] extends true ? never : Name;
}[keyof C];
export type NewRow<C extends Columns> = { [Name in RequiredNames<C>]: RowOf<C>[Name] } & {
  [Name in Exclude<keyof C, RequiredNames<C>>]?: RowOf<C>[Name] | undefined;
};

/** Who asks. */
export interface Caller {
  /** The account, or null for somebody who is not signed in. */
  readonly uid: string | null;
  /** The same, but refuses the request of somebody who is not signed in. */
  readonly me: string;
  readonly session: string | null;
  readonly claims: Readonly<Record<string, unknown>>;
}

/**
 * What clients may do without a procedure. A missing rule means never. `update` has to hold for the row before and after.
 * A rule that reads its own table needs a written return type: `(row, who, db): boolean => …`.
 */
export interface Rules<Row> {
  unique?: (keyof Row & string)[][];
  /** The columns that somebody who may read the row gets as null, also when they hear of its changes. */
  hidden?(row: Row, who: Caller, db: Database): readonly (keyof Row & string)[];
  read?(row: Row, who: Caller, db: Database): boolean;
  insert?(row: Row, who: Caller, db: Database): boolean;
  update?(row: Row, who: Caller, db: Database): boolean;
  delete?(row: Row, who: Caller, db: Database): boolean;
}

export interface Table<C extends Columns = Columns> {
  readonly kind: 'table';
  /** The name of the export, given when the module is loaded. */
  name: string;
  readonly columns: C;
  /** Those that clients can name and are told. */
  readonly open: Columns;
  readonly rules: Rules<RowOf<Columns>>;
}
export type Row<T extends Table> = RowOf<T['columns']>;

export function table<C extends Columns>(columns: C, rules: Rules<RowOf<C>> = {}): Table<C> {
  return { kind: 'table', name: '', columns, open: columns, rules: rules as Rules<RowOf<Columns>> };
}
