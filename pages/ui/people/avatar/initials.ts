const words = new Intl.Segmenter(undefined, { granularity: 'grapheme' });

/** The first letters of a name's first and last word. */
export function initials(name: string, locale: string): string {
  const parts = name.trim().split(/\s+/);
  const ends = parts.length > 1 ? [parts[0]!, parts.at(-1)!] : parts;
  return ends
    .map(part => [...words.segment(part)][0]?.segment ?? '')
    .join('')
    .toLocaleUpperCase(locale);
}
