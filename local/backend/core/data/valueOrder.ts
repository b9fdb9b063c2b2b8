import type { Column } from '../schema.ts';

export type CompareValues = (one: unknown, other: unknown) => number;

const byLanguage = new Intl.Collator('en').compare;
const plainly: CompareValues = (one, other) => ((one as string) < (other as string) ? -1 : one === other ? 0 : 1);

/** Text sorts as people expect, everything else by its value. Nulls come last. */
export function valueOrder(column: Column): CompareValues {
  const compare = column.type === 'text' ? (byLanguage as CompareValues) : plainly;
  return (one, other) => {
    if (one === other) return 0;
    if (one === null) return 1;
    if (other === null) return -1;
    return compare(one, other);
  };
}
