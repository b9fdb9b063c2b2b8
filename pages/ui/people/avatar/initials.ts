const plainLetter = /^[\p{L}\p{N}](?!\p{M})/u;
let segmenter: Intl.Segmenter | undefined;

/** Few names need a segmenter, and making one takes longer than drawing a screen. */
function firstLetter(word: string): string {
  const plain = plainLetter.exec(word)?.[0];
  if (plain) return plain;
  segmenter ??= new Intl.Segmenter(undefined, { granularity: 'grapheme' });
  return segmenter.segment(word).containing(0)?.segment ?? '';
}

/** The first letters of a name's first and last word. Spanish names end in a second surname, which nobody goes by. */
export function initials(name: string, locale: string): string {
  const parts = name.trim().split(/\s+/);
  const ends = parts.length > 1 ? [parts[0]!, parts.at(locale === 'es' && parts.length > 2 ? -2 : -1)!] : parts;
  return ends.map(firstLetter).join('').toLocaleUpperCase(locale);
}
