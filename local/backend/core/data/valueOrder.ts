import type { Column } from '../schema.ts';

export type CompareValues = (one: unknown, other: unknown) => number;

const byLanguage = new Intl.Collator('en').compare;
const plainly: CompareValues = (one, other) => ((one as string) < (other as string) ? -1 : one === other ? 0 : 1);

/** Text sorts as people expect, everything else by its value. Nulls come last, unless they are to be first. */
export function valueOrder(column: Column, nullsFirst = false): CompareValues {
  const compare = column.type === 'text' ? (byLanguage as CompareValues) : plainly;
  return (one, other) => {
    if (one === other) return 0;
    if (one === null || other === null) return (one === null) === nullsFirst ? -1 : 1;
    return compare(one, other);
  };
}
