import type { ContentRow, ContentSection } from './describeContent.ts';

export interface ComparedRow extends ContentRow {
  readonly change?: 'new' | 'changed' | 'removed';
  readonly before?: string;
}

export interface ComparedSection {
  readonly title: string;
  readonly rows: readonly ComparedRow[];
}

/** What has changed since what everybody sees now. Without that nothing is marked, as all of it is new. */
export function compareContent(
  now: readonly ContentSection[],
  before: readonly ContentSection[] | undefined,
): readonly ComparedSection[] {
  if (!before) return now;
  const gone = before.filter(({ title }) => !now.some(one => one.title === title));
  return [...now, ...gone.map(({ title }) => ({ title, rows: [] }))].map(({ title, rows }) => {
    const known = before.find(one => one.title === title)?.rows ?? [];
    const left = new Set(known);
    function compare(row: ContentRow): ComparedRow {
      const candidates = known.filter(one => left.has(one));
      // Some ids are made anew with each revision.
      const earlier = candidates.find(({ id }) => id === row.id) ?? candidates.find(({ label }) => label === row.label);
      if (!earlier) return { ...row, change: 'new' };
      left.delete(earlier);
      const isOther = (['label', 'value', 'link', 'source'] as const).filter(name => earlier[name] !== row[name]);
      if (!isOther.length) return row;
      const before = isOther.flatMap(name => earlier[name] || []).join(' · ');
      return { ...row, change: 'changed', before };
    }
    const compared = rows.map(compare);
    return { title, rows: [...compared, ...Array.from(left, row => ({ ...row, change: 'removed' as const }))] };
  });
}
