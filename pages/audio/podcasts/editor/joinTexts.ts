/**
 * Brings together what two people have made of one text since `before`. Where both have changed the same place, both
 * versions stay, one below the other: to take one out again is easier than to write it anew.
 */
export function joinTexts(before: string, own: string, theirs: string): string {
  if (own === before || own === theirs) return theirs;
  if (theirs === before) return own;
  let start = 0;
  while (start < before.length && before[start] === own[start]) start += 1;
  let [end, ownEnd] = [before.length, own.length];
  while (end > start && ownEnd > start && before[end - 1] === own[ownEnd - 1]) {
    end -= 1;
    ownEnd -= 1;
  }
  const rest = before.slice(start);
  if (theirs.endsWith(rest)) return theirs.slice(0, theirs.length - rest.length) + own.slice(start);
  if (theirs.startsWith(before.slice(0, end))) return own.slice(0, ownEnd) + theirs.slice(end);
  return `${theirs}\n\n${own}`;
}
