/** Says where a report isn't as it should be. What nobody expects anything of may be as it likes. */
export function findDifferences(expected: unknown, found: unknown, place: string): string[] {
  if (typeof expected === 'function') return expected(found) ? [] : [`${place} is ${show(found)}`];
  if (typeof expected !== 'object' || expected === null) {
    return Object.is(expected, found) ? [] : [`${place} is ${show(found)} instead of ${show(expected)}`];
  }
  if (Array.isArray(expected) && expected.length !== (found as unknown[] | undefined)?.length) {
    return [`${place} is ${show(found)} instead of ${show(expected)}`];
  }
  if (typeof found !== 'object' || found === null) return [`${place} is missing`];
  return Object.entries(expected).flatMap(([name, value]) =>
    findDifferences(value, Reflect.get(found, name), `${place}.${name}`),
  );
}

const show = (value: unknown) => JSON.stringify(value)?.slice(0, 200) ?? 'missing';
