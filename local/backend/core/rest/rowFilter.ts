import type { StoredRow } from '../data/rowSet.ts';
import type { TableRows } from '../data/tableRows.ts';
import { valueOrder } from '../data/valueOrder.ts';
import { type Column, Refusal } from '../schema.ts';
import { splitList, unquote } from './queryText.ts';

/** Null is SQL's "unknown", which stays unknown when negated. */
export type RowTest = (row: StoredRow) => boolean | null;

type ValueTest = (stored: unknown) => boolean;

const comparisons: Record<string, (column: Column, value: string) => ValueTest> = {
  eq: (column, value) => {
    const wanted = column.parse(value);
    return stored => stored === wanted;
  },
  neq: (column, value) => {
    const unwanted = column.parse(value);
    return stored => stored !== unwanted;
  },
  in: (column, value) => {
    const wanted = new Set(splitList(value.slice(1, -1)).map(item => column.parse(unquote(item))));
    return stored => wanted.has(stored);
  },
  gt: ordered(order => order > 0),
  gte: ordered(order => order >= 0),
  lt: ordered(order => order < 0),
  lte: ordered(order => order <= 0),
  like: (_column, value) => matching(value, 'su'),
  ilike: (_column, value) => matching(value, 'sui'),
  /** Lists that contain all of these. */
  cs: (_column, value) => {
    const wanted = splitList(value.slice(1, -1)).map(item => unquote(item));
    return stored => Array.isArray(stored) && wanted.every(item => stored.includes(item));
  },
};

function ordered(accepts: (order: number) => boolean) {
  return (column: Column, text: string): ValueTest => {
    const value = column.parse(text);
    const compare = valueOrder(column);
    return stored => accepts(compare(stored, value));
  };
}

function matching(pattern: string, flags: string): ValueTest {
  const source = pattern.replace(/\\?./gsu, part => {
    if (part === '%' || part === '*') return '.*';
    if (part === '_') return '.';
    return part.replace(/^\\(?=.)/, '').replace(/[\\^$.*+?()[\]{}|/]/, '\\$&');
  });
  const expression = new RegExp(`^${source}$`, flags);
  return stored => expression.test(String(stored));
}

/** One parameter of a query: `author_id=eq.…`, `body=not.ilike.…` or `or=(…,and(…))`. */
export function readFilter(rows: TableRows, name: string, text: string): RowTest {
  const group = /^(not\.)?(and|or)$/.exec(name);
  if (!group) return readComparison(rows, name, text);
  const tests = splitList(text.slice(1, -1)).map(part => {
    const nested = /^((?:not\.)?(?:and|or))(\(.*\))$/s.exec(part);
    if (nested) return readFilter(rows, nested[1]!, nested[2]!);
    const dot = part.indexOf('.');
    return readComparison(rows, part.slice(0, dot), part.slice(dot + 1), unquote);
  });
  const test = combined(tests, group[2] === 'or');
  return group[1] ? negated(test) : test;
}

const literals = new Map<string, boolean | null>([
  ['null', null],
  ['true', true],
  ['false', false],
]);

function readComparison(rows: TableRows, name: string, text: string, readValue = (value: string) => value): RowTest {
  if (text.startsWith('not.')) return negated(readComparison(rows, name, text.slice(4), readValue));
  const column = rows.column(name);
  const dot = text.indexOf('.');
  const operator = text.slice(0, dot);
  const value = readValue(text.slice(dot + 1));
  const literal = literals.get(value);
  if (operator === 'is' && literal !== undefined) return row => row[name] === literal;
  const test = comparisons[operator]?.(column, value);
  if (!test) throw new Refusal(400, 'PGRST100', `The local backend does not know the filter "${name}=${text}".`);
  return row => (row[name] === null ? null : test(row[name]));
}

function negated(test: RowTest): RowTest {
  return row => {
    const result = test(row);
    return result === null ? null : !result;
  };
}

function combined(tests: RowTest[], decisive: boolean): RowTest {
  return row => {
    let result: boolean | null = !decisive;
    for (const test of tests) {
      const one = test(row);
      if (one === decisive) return decisive;
      if (one === null) result = null;
    }
    return result;
  };
}
