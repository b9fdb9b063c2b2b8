import { isRecord } from './isRecord.ts';

/**
 * Whether two values say the same, in whatever order their names stand. What is no number yet differs from nothing. Parts
 * that nobody has touched are the very same, so that this is quick for long lists too.
 */
export function isSame(one: unknown, other: unknown): boolean {
  if (one === other || (Number.isNaN(one) && Number.isNaN(other))) return true;
  if (one instanceof Date && other instanceof Date) return isSame(one.getTime(), other.getTime());
  if (Array.isArray(one) && Array.isArray(other)) {
    return one.length === other.length && one.every((item, index) => isSame(item, other[index]));
  }
  if (!isRecord(one) || !isRecord(other) || Array.isArray(one) || Array.isArray(other)) return false;
  return Object.keys({ ...one, ...other }).every(name => isSame(one[name], other[name]));
}
